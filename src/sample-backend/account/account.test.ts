import { sampleBackend } from '../testing/sampleBackend'

const MiB = 1_048_576

test('there is always a default identity, and archiving the active one falls back to it', async () => {
  const { api } = sampleBackend()
  await api.setActiveIdentity('idn_kestu')
  await api.archiveIdentity('idn_kestu')
  expect((await api.getMe()).activeIdentityId).toBe('idn_personal')
  await expect(api.archiveIdentity('idn_personal')).rejects.toMatchObject({
    message: 'Set another default identity before archiving this one.',
  })
  await expect(api.setDefaultIdentity('idn_kestu')).rejects.toMatchObject({ problem: 'not_found' })

  const choir = await api.createIdentity({ label: 'kestu', kind: 'business' })
  await api.setDefaultIdentity(choir.id)
  await expect(api.archiveIdentity('idn_personal')).rejects.toMatchObject({
    message: 'At least one personal identity must remain unarchived.',
  })
  const all = await api.listIdentities({ includeArchived: true })
  expect(all.map(({ id, isDefault }) => [id, isDefault])).toEqual([
    [choir.id, true],
    ['idn_personal', false],
    ['idn_kestu', false],
  ])
})

test.each([
  [{ label: ' KESTU ', kind: 'business' }, 'An unarchived identity already uses this label.'],
  [{ label: 'a\nb', kind: 'business' }, 'Label must be 1 to 40 characters on one line.'],
  [
    { label: 'A', kind: 'business', company: ' ' },
    'Company must be 1 to 120 characters on one line.',
  ],
  [
    { label: 'A', kind: 'personal', company: 'B' },
    'Company must be empty for a personal identity.',
  ],
] as const)('identity %j is refused', async (fields, message) => {
  const { api } = sampleBackend()
  await expect(api.createIdentity(fields)).rejects.toMatchObject({ message })
})

test('a consent never goes back to an older text, and old apps read the first version', async () => {
  const { api } = sampleBackend()
  expect(await api.grantAiProcessingConsent('2026-10-16')).toMatchObject({ version: '2026-10-16' })
  const { aiProcessing, user } = await api.getMe()
  expect([aiProcessing.version, user.aiProcessingConsent?.version]).toEqual([
    '2026-11-15',
    '2026-10-16',
  ])
  await expect(api.grantAiProcessingConsent('2027-01-01')).rejects.toMatchObject({
    problem: 'consent_required',
  })
})

test.each([
  ['2026-10-16', [true, false, false, true]],
  ['2026-11-14', [true, true, false, false]],
  ['2026-11-15', [true, true, true, false]],
  ['2030-01-01', [false, false, false, false]],
])('consent to %s covers what its text said', async (version, expected) => {
  const { api } = sampleBackend({ aiProcessingConsent: version })
  const { allowed, covers, newerAvailable } = (await api.getMe()).aiProcessing
  const { nameHints, relationshipMemory } = covers
  expect([allowed, nameHints, relationshipMemory, newerAvailable]).toEqual(expected)
})

test('languages are merged, and a made-up time zone is refused', async () => {
  const { api } = sampleBackend({ legacyLanguage: true })
  expect((await api.getMe()).user).not.toHaveProperty('outputLanguage')
  const { user } = await api.updateMe({ outputLanguage: { recap: 'english' } })
  expect(user.outputLanguage).toEqual({ recap: 'english', drafts: 'meeting' })
  await expect(api.updateMe({ timezone: 'Mars/Base' })).rejects.toMatchObject({
    message: 'Invalid time zone (RangeError).',
  })
})

test('a card keeps what an edit leaves out, and its handle is its own', async () => {
  const { api } = sampleBackend()
  const put = (more: object) =>
    api.putMyCard({ handle: 'nadia', displayName: 'Nadia', isPublished: true, ...more })
  expect(await put({ handle: ' NADIA-2 ', callName: 'Nad', brandColor: '#13A477' })).toMatchObject({
    handle: 'nadia-2',
    callName: 'Nad',
    brandColor: '#13a477',
    headline: null,
  })
  expect(await put({ callName: '' })).toMatchObject({ callName: null, brandColor: '#13a477' })

  const refusals = [
    [{ handle: 'me' }, 'validation_failed'],
    [{ handle: 'api' }, 'handle_reserved'],
    [{ handle: 'lena' }, 'handle_taken'],
    [{ handle: 'nadia', identityId: 'idn_kestu' }, 'handle_taken'],
    [{ brandColor: '13a477' }, 'validation_failed'],
    [{ displayName: ' ' }, 'validation_failed'],
  ] as const
  for (const [more, problem] of refusals) await expect(put(more)).rejects.toMatchObject({ problem })
  await expect(put({ handle: 'taken' })).rejects.toMatchObject({
    details: [{ path: 'handle', reason: 'is already taken' }],
  })
  expect(await api.lookUpPublicCard('LENA')).toBeNull()
})

test('a logo shows once its file has arrived', async () => {
  const { api } = sampleBackend()
  const prepare = (contentType: string, contentLength: number) =>
    api.prepareLogoUpload({ identityId: 'idn_kestu', contentType, contentLength } as never)
  for (const [type, bytes] of [
    ['image/png', 511],
    ['image/jpeg', 2 * MiB + 1],
    ['image/webp', 5000],
  ] as const) {
    await expect(prepare(type, bytes)).rejects.toMatchObject({ problem: 'validation_failed' })
  }
  const ticket = await prepare('image/gif', 5 * MiB)
  await expect(api.completeLogoUpload('idn_kestu')).rejects.toMatchObject({
    message: 'Upload a logo first.',
  })
  await api.putRecordingFile(ticket, 'file:///logo.gif')
  const { logoUrl, logoAnimatedUrl } = await api.completeLogoUpload('idn_kestu')
  expect(logoUrl).toMatch(/^data:image\/png;base64,/)
  expect(logoAnimatedUrl).toBe(logoUrl)
})

test('a website offers whole images, until the next website is looked at', async () => {
  const { api } = sampleBackend()
  const { candidates } = await api.suggestWebsiteLogos('https://kestu.example')
  for (const { id, bytes } of candidates) {
    const { dataUrl } = await api.fetchWebsiteLogo(id)
    expect(Buffer.from(dataUrl.split(',')[1] ?? '', 'base64')).toHaveLength(bytes)
  }
  expect(await api.suggestWebsiteLogos('https://nologo.example')).toEqual({ candidates: [] })
  await expect(api.fetchWebsiteLogo(candidates[0]?.id ?? '')).rejects.toMatchObject({
    problem: 'not_found',
  })
  await expect(api.suggestWebsiteLogos('https://busy.example')).rejects.toMatchObject({
    retryAfterMs: 1_200_000,
  })
  await expect(api.suggestWebsiteColors('kestu.example')).rejects.toMatchObject({
    problem: 'validation_failed',
  })
})

test('an export runs, completes on time and hands out a fresh link at each look', async () => {
  const { api, clock } = sampleBackend()
  const { id, createdAt } = await api.requestExport()
  const created = Date.parse(createdAt)
  const statuses: string[] = []
  for (const after of [1000, 2000]) {
    clock.now = created + after
    statuses.push((await api.getExport(id)).status)
  }
  expect(statuses).toEqual(['queued', 'running'])
  expect((await api.requestExport()).id).toBe(id)

  clock.now = created + 60_000
  expect(await api.getExport(id)).toMatchObject({
    status: 'completed',
    completedAt: new Date(created + 3000).toISOString(),
    download: { expiresAt: new Date(clock.now + 900_000).toISOString() },
  })
  expect((await api.requestExport()).id).not.toBe(id)
})
