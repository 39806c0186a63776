import type { ActionItem, SpeakerAssignment } from '@/foundations/api/meetingRecords'

import { sampleBackend } from '../testing/sampleBackend'

const lena: SpeakerAssignment = { kind: 'person', personId: 'per_lena', displayName: 'Lena Okafor' }
const user: SpeakerAssignment = { kind: 'user' }

test('naming the user swaps two voices that were taken for each other', async () => {
  const { api } = sampleBackend()
  const before = await api.getMeeting('mtg_lena')
  expect(before.transcript?.speakers).toEqual({ speaker_0: lena, speaker_1: user })

  const same = await api.relabelSpeaker('mtg_lena', 'speaker_0', lena)
  expect(same).toMatchObject({ speakerAttribution: 'mic', recapNeedsSpeakerUpdate: false })

  const swapped = await api.relabelSpeaker('mtg_lena', 'speaker_0', user)
  expect(swapped).toMatchObject({
    speakers: { speaker_0: user, speaker_1: lena },
    speakerAttribution: 'manual',
    recapNeedsSpeakerUpdate: true,
  })

  const nobody = await api.relabelSpeaker('mtg_lena', 'speaker_0', {
    kind: 'unknown',
    label: ' Guest ',
  })
  expect(nobody).toMatchObject({
    speakers: { speaker_0: { kind: 'unknown', label: 'Guest' } },
    speakerAttribution: 'guess',
  })
})

test('naming somebody new adds them to the meeting, up to ten people', async () => {
  const { api } = sampleBackend()
  const label = { kind: 'person', personId: 'per_tomas', displayName: '' } as const
  await api.relabelSpeaker('mtg_lena', 'speaker_1', label)
  expect((await api.getMeeting('mtg_lena')).meeting.people.map(({ id }) => id)).toEqual([
    'per_lena',
    'per_tomas',
  ])

  const personIds: string[] = []
  for (let n = 0; n < 10; n++) {
    personIds.push((await api.createPerson({ displayName: `Guest ${n}` })).id)
  }
  await api.updateMeeting('mtg_lena', { personIds })
  await expect(api.relabelSpeaker('mtg_lena', 'speaker_1', label)).rejects.toMatchObject({
    message: 'Too many meeting people',
  })
})

test('when no voice is the user’s, the user’s voice gets the number of its first words', async () => {
  const { api } = sampleBackend()
  expect(await api.noneIsMe('mtg_lena')).toMatchObject({
    speakers: { speaker_0: lena, speaker_1: { kind: 'unknown', label: 'Speaker 2' } },
    speakerAttribution: 'manual',
    recapNeedsSpeakerUpdate: true,
  })
})

test('a rewrite learns the speakers named before it, not those named while it runs', async () => {
  const { api, clock } = sampleBackend()
  const needsUpdate = async () =>
    (await api.getMeeting('mtg_lena')).transcript?.recapNeedsSpeakerUpdate
  await api.relabelSpeaker('mtg_lena', 'speaker_0', user)
  await api.regenerateRecap('mtg_lena', { language: 'chinese' })
  await api.relabelSpeaker('mtg_lena', 'speaker_1', user)
  clock.now += 4000
  expect(await needsUpdate()).toBe(true)

  await api.regenerateRecap('mtg_lena')
  clock.now += 4000
  expect(await needsUpdate()).toBe(false)
  expect((await api.getMeeting('mtg_lena')).meeting.recapLanguage).toBe('chinese')
})

test('a restored recap brings back on whose side its promises stood', async () => {
  const { api, clock, prepare, upload } = sampleBackend()
  const prepared = await prepare()
  const { id: meetingId } = prepared.meeting
  await upload(prepared)
  clock.now += 4000
  expect((await api.getMeeting(meetingId)).recap?.promisesBySpeaker).toBe(true)

  // With the user's voice named, the next version knows whose promise it was.
  await api.relabelSpeaker(meetingId, 'speaker_1', user)
  await api.regenerateRecap(meetingId)
  clock.now += 4000
  const known = (await api.getMeeting(meetingId)).recap
  expect(known).toMatchObject({ version: 2, content: { myPromises: [{}] } })
  expect(known?.promisesBySpeaker).toBeUndefined()

  const [newest, first] = await api.listRecapRevisions(meetingId)
  const restore = (revisionId = '', expectedVersion: number) =>
    api.restoreRecapRevision({ meetingId, revisionId, expectedVersion })
  await expect(restore(newest?.id, 2)).rejects.toMatchObject({ problem: 'invalid_state' })
  await expect(restore(first?.id, 1)).rejects.toMatchObject({ problem: 'version_conflict' })
  expect(await restore(first?.id, 2)).toMatchObject({
    version: 3,
    author: 'user',
    promisesBySpeaker: true,
    content: { myPromises: [] },
  })
  expect((await restore(newest?.id, 3)).promisesBySpeaker).toBeUndefined()
  expect(
    (await api.listRecapRevisions(meetingId)).map(({ version, origin, isCurrent }) => [
      version,
      origin,
      isCurrent,
    ]),
  ).toEqual([
    [4, 'restored', true],
    [3, 'restored', false],
    [2, 'generated', false],
    [1, 'generated', false],
  ])
})

test('an edit fits the recap it changes, and two edits of one version conflict', async () => {
  const { api } = sampleBackend()
  const edit = (content: object, baseVersion = 1) =>
    api.updateRecap('mtg_team', { baseVersion, content })
  const item: ActionItem = { owner: 'Mei', task: 'Call', dueDate: null }
  const refusals = [
    [{ summary: 'No kind' }, 'The edit does not match the kind of recap.'],
    [{ kind: 'internal', tldr: 'x' }, 'Unrecognized key: tldr'],
    [
      { kind: 'internal', actionItems: [item, { ...item, color: 'red' }] },
      'actionItems.1: unrecognized key: color',
    ],
    [
      { kind: 'internal', actionItems: [{ ...item, owner: 'x'.repeat(101) }] },
      'actionItems.0.owner must be at most 100 characters',
    ],
  ] as const
  for (const [content, message] of refusals) {
    await expect(edit(content)).rejects.toMatchObject({ message })
  }

  const actionItems = [{ ...item, done: false }]
  const edited = await edit({ kind: 'internal', actionItems })
  expect(edited).toMatchObject({ version: 2, author: 'user' })
  expect(edited.content).toHaveProperty('actionItems', [item])
  await expect(edit({ kind: 'internal', summary: 'Late' })).rejects.toMatchObject({
    problem: 'version_conflict',
  })
})

test('all meetings share ten rewrites, and a refused one costs nothing', async () => {
  const { api, clock } = sampleBackend()
  const rewrite = async (meetingId: string) => {
    await api.regenerateRecap(meetingId)
    clock.now += 4000
  }
  await expect(api.regenerateRecap('mtg_pending')).rejects.toMatchObject({
    problem: 'invalid_state',
  })
  await expect(api.regenerateRecap('mtg_lena', { feedback: ' ' })).rejects.toMatchObject({
    problem: 'validation_failed',
  })
  for (let n = 0; n < 5; n++) {
    await rewrite('mtg_lena')
    await rewrite('mtg_marco')
  }
  const error = await api.regenerateRecap('mtg_aisha').catch((thrown) => thrown)
  expect(error).toMatchObject({ problem: 'rate_limited', retryAfterMs: 24 * 60_000 - 40_000 })
  clock.now += error.retryAfterMs
  await rewrite('mtg_aisha')
  await expect(api.regenerateRecap('mtg_aisha')).rejects.toMatchObject({ problem: 'rate_limited' })
})
