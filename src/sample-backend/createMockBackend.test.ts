/*
 * Checks the sample backend through its API: a recording's way from upload to recap, the updates a
 * watcher receives, one call of each operation, and the switches in the page's address. Some tests
 * use a backend whose clock they move by hand, others one that takes its settings from the
 * address. The address is replaced by a map that all tests share, so a test that depends on it
 * clears it first.
 */
import { api } from '@/foundations/api/functionReferences'
import type { OrvoApi } from '@/foundations/api/orvoApi'

import { MOCK_PENDING_CODE } from './account/macs'
import { createSampleBackend, sampleOptions } from './createMockBackend'
import { SAMPLE_NOW, sampleBackend } from './testing/sampleBackend'

/**
 * Jest lifts jest.mock above the imports and lets its factory use outside variables only if their
 * names begin with mock, so the prefix has to stay. The map is read only when a parameter is asked
 * for, by which time it exists.
 */
const mockAddress = new Map<string, string>()
jest.mock('@/platform/links/pageAddress', () => ({
  pageParameter: (name: string) => mockAddress.get(name) ?? null,
}))

// Without this a frozen Date.now or fake timers would carry over into the next test.
afterEach(() => {
  jest.restoreAllMocks()
  jest.useRealTimers()
})

const isoAfter = (milliseconds: number) => new Date(SAMPLE_NOW + milliseconds).toISOString()

test('a recording becomes a recap: transcribing, recapping, ready', async () => {
  const { api, clock, prepare, upload } = sampleBackend()
  const prepared = await prepare({ context: 'the harbour' })
  const { id } = prepared.meeting
  const progress: number[] = []
  // The callback gets the share sent so far, not the size of each step, so the values climb to 1.
  await api.putRecordingFile(prepared.upload, 'file:///a.m4a', (part) => progress.push(part))
  expect(progress).toEqual([0.25, 0.5, 0.75, 1])

  // The first two statuses come from the answers to preparing and to completing the upload; the
  // loop below adds the other three.
  const statuses = [prepared.meeting.status, (await upload(prepared)).meeting.status]
  // Each instant sits on the edge of a stage: at 1999 ms the meeting is still transcribing, at
  // 2000 it is recapping, and at 3999 it is recapping still. It is ready at 4000.
  for (const instant of [1999, 2000, 3999]) {
    clock.now = SAMPLE_NOW + instant
    statuses.push((await api.getMeeting(id)).meeting.status)
  }
  expect(statuses).toEqual([
    'awaiting_upload',
    'transcribing',
    'transcribing',
    'recapping',
    'recapping',
  ])

  // Read late, yet dated at the moment at which it was ready.
  clock.now = SAMPLE_NOW + 60_000
  const { meeting, recap, transcript, followup, recordings } = await api.getMeeting(id)
  expect(meeting).toMatchObject({ status: 'ready', updatedAt: isoAfter(4000), durationSeconds: 90 })
  expect(recordings).toEqual([expect.objectContaining({ state: 'uploaded', actualBytes: 2048 })])
  // An uploaded recording must reach the caller without this field.
  expect(recordings[0]).not.toHaveProperty('putDone')
  // The last segment ends where the recording does, at the 90 seconds the meeting reports.
  expect(transcript?.segments.at(-1)?.endSeconds).toBe(90)
  expect(followup?.status).toBe('ready')
  expect((await api.getFollowup(id)).email?.to).toBe('lena@brightfin.example')

  // Nobody has said which voice is the user's, so the promise stands under its speaker.
  expect(recap).toMatchObject({ version: 1, promisesBySpeaker: true, content: { myPromises: [] } })
  // The one promise is filed as someone else's, which matches the empty myPromises above.
  const { items } = await api.listPromises({ meetingId: id })
  expect(items).toEqual([
    expect.objectContaining({ direction: 'theirs', ownerName: 'Speaker 2', status: 'open' }),
  ])
  // Only the top two entries are compared, so older ones on this person's timeline do not matter.
  const timeline = await api.listPersonTimeline('per_lena')
  expect(timeline.items.slice(0, 2).map(({ kind }) => kind)).toEqual([
    'recap_ready',
    'meeting_linked',
  ])
})

test('a debrief knows its only voice, so its promises are the user’s own', async () => {
  const { api, clock, recording, nextKey, upload } = sampleBackend()
  // A debrief is prepared without a source or a consent flag, so both are dropped from the
  // recording's input; the underscore names exist only to leave them out.
  const { source: _source, consentRecorded: _consent, ...debrief } = recording
  const prepared = await api.prepareDebrief(debrief, nextKey())
  await upload(prepared)
  // Transcribing and recapping take 2000 ms each, so this one step passes both.
  clock.now += 4000
  const { recap } = await api.getMeeting(prepared.meeting.id)
  expect(recap).toMatchObject({
    content: { myPromises: [{ text: 'Send Lena a short follow-up' }] },
  })
  // The field must be absent here, not merely false.
  expect(recap).not.toHaveProperty('promisesBySpeaker')
})

test('who watches a meeting sees it move on without asking again', async () => {
  jest.useFakeTimers()
  // Date.now has to be read after the fake timers are installed. Taken earlier it would be the
  // real clock, and advancing the timers would not move the backend's time.
  const { convex, prepare, upload } = sampleBackend({ now: Date.now })
  const prepared = await prepare({ startedAt: new Date().toISOString() })

  const seen: string[] = []
  // Here api is the imported set of function references, since this test does not take the
  // backend's own api, which hides that name in other tests.
  const watch = convex.watchQuery(api.recording.meetings.get, { meetingId: prepared.meeting.id })
  watch.onUpdate(() => {
    const { status } = (watch.localQueryResult() as { meeting: { status: string } }).meeting
    // A watcher may be told more than once about the same status; only changes are noted, so the
    // list shows the stages and not the number of updates.
    if (seen.at(-1) !== status) seen.push(status)
  })
  // Lets the first result arrive before the upload starts; otherwise awaiting_upload could be
  // missed.
  await jest.advanceTimersByTimeAsync(0)
  await upload(prepared)
  // Goes past the 4000 ms at which the recap is ready.
  await jest.advanceTimersByTimeAsync(5000)
  expect(seen).toEqual(['awaiting_upload', 'transcribing', 'recapping', 'ready'])
})

test('what a device kept from an earlier run names nothing in this one', async () => {
  mockAddress.clear()
  // Fixes the time of the first run, so that the second can be set exactly one minute later.
  const start = jest.spyOn(Date, 'now').mockReturnValue(SAMPLE_NOW)
  const run = async () => {
    const { backend, dispose } = createSampleBackend()
    // A backend made without switches has consented to nothing, so consent is given before
    // anything is recorded.
    await backend.api.grantAiProcessingConsent('2026-11-15')
    // Both runs send the same key and the same start time, so neither of these can be what makes
    // the ids differ.
    const { meeting, recording } = await backend.api.prepareRecording(
      { ...sampleBackend().recording, startedAt: isoAfter(0) },
      'test-key-1',
    )
    dispose()
    return [meeting.id, recording.id]
  }
  const earlier = await run()
  start.mockReturnValue(SAMPLE_NOW + 60_000)
  // Each new id is compared with both earlier ones, so a meeting may not share an id with an
  // earlier recording either.
  for (const id of await run()) expect(earlier).not.toContain(id)
})

/** One call of each operation, in an order in which all of them can succeed. */
const everyCall = (sample: ReturnType<typeof sampleBackend>) => {
  const { api, prepare, recording, nextKey } = sample
  const identityId = 'idn_kestu'
  const meetingId = 'mtg_lena'
  const personId = 'per_lena'
  const today = '2026-11-20'
  const startSignIn = () => api.startCalendarConnection('google', 'ios')
  // Looked up anew at each use, because a call made earlier may have changed or removed the fact.
  const someFact = async () => {
    const [group] = (await api.listPersonFacts(personId)).groups
    return group?.facts[0]?.id ?? ''
  }
  const logo = { identityId, contentType: 'image/png', contentLength: 4000 } as const

  // The mapped type asks for an entry for each operation of OrvoApi, so a new operation fails the
  // type check until a call is added here.
  const calls: { [Name in keyof OrvoApi]: () => Promise<unknown> } = {
    getMe: () => api.getMe(),
    updateMe: () => api.updateMe({ timezone: 'Asia/Kuala_Lumpur' }),
    listIdentities: () => api.listIdentities(),
    createIdentity: () => api.createIdentity({ label: 'Choir', kind: 'personal' }),
    updateIdentity: () => api.updateIdentity(identityId, { label: 'Work' }),
    setActiveIdentity: () => api.setActiveIdentity(identityId),
    setDefaultIdentity: () => api.setDefaultIdentity(identityId),
    // Archives the other identity, because the logo calls below still work on idn_kestu.
    archiveIdentity: () => api.archiveIdentity('idn_personal'),
    prepareLogoUpload: () => api.prepareLogoUpload(logo),
    completeLogoUpload: async () => {
      // The logo's file has to be sent before its upload can be completed; the same method sends
      // recordings and logos.
      await api.putRecordingFile(await api.prepareLogoUpload(logo), 'file:///logo.png')
      return api.completeLogoUpload(identityId)
    },
    suggestLogoColors: () => api.suggestLogoColors(identityId),
    removeLogo: () => api.removeLogo(identityId),
    // Withdrawn first and granted straight after. The other way round, later calls that need
    // consent, such as generateKeepWarm, would be refused.
    withdrawAiProcessingConsent: () => api.withdrawAiProcessingConsent(),
    grantAiProcessingConsent: () => api.grantAiProcessingConsent('2026-11-15'),

    inspectMacLink: () => api.inspectMacLink(MOCK_PENDING_CODE),
    approveMacLink: () => api.approveMacLink(MOCK_PENDING_CODE),
    denyMacLink: () => api.denyMacLink(MOCK_PENDING_CODE),
    approveMacSignIn: () =>
      api.approveMacSignIn({ challenge: 'c', deviceName: 'Mac', platform: 'macos' }),
    listMacSignInNotices: () => api.listMacSignInNotices(),
    dismissMacSignInNotice: async () => {
      const { notices } = await api.listMacSignInNotices()
      return api.dismissMacSignInNotice(notices[0]?.deviceId ?? '')
    },
    listLinkedMacs: () => api.listLinkedMacs(),
    // Must come before unlinkAllMacs, which leaves no device to pick.
    unlinkMac: async () => api.unlinkMac((await api.listLinkedMacs()).devices[0]?.id ?? ''),
    unlinkAllMacs: () => api.unlinkAllMacs('settings'),

    getMyCard: () => api.getMyCard(),
    putMyCard: () =>
      api.putMyCard({ handle: 'nadia-at-work', displayName: 'Nadia', isPublished: true }),
    lookUpPublicCard: () => api.lookUpPublicCard('lena'),
    suggestWebsiteColors: () => api.suggestWebsiteColors('https://kestu.example'),
    suggestWebsiteLogos: () => api.suggestWebsiteLogos('https://kestu.example'),
    fetchWebsiteLogo: async () => {
      const { candidates } = await api.suggestWebsiteLogos('https://kestu.example')
      return api.fetchWebsiteLogo(candidates[0]?.id ?? '')
    },
    requestExport: () => api.requestExport(),
    getExport: async () => api.getExport((await api.requestExport()).id),
    getAppVersion: () => api.getAppVersion(),

    listPeople: () => api.listPeople(),
    getPerson: () => api.getPerson(personId),
    createPerson: () => api.createPerson({ displayName: 'Ines' }),
    updatePerson: () => api.updatePerson(personId, { rhythmDays: 60 }),
    snoozeRhythm: () => api.snoozeRhythm(personId, 14),
    logReachOut: () => api.logReachOut(personId, 'phone'),
    listPersonTimeline: () => api.listPersonTimeline(personId),
    newPeopleCount: () => api.newPeopleCount(),
    markPeopleSeen: () => api.markPeopleSeen(),
    getPersonBrief: () => api.getPersonBrief(personId),
    generateKeepWarm: () => api.generateKeepWarm(personId),
    // Deletes someone other than per_lena, whom later calls still use.
    deletePerson: () => api.deletePerson('per_tomas'),
    listMeetingFacts: () => api.listMeetingFacts(meetingId),
    listPersonFacts: () => api.listPersonFacts(personId),
    updateFact: async () => api.updateFact(await someFact(), { status: 'confirmed' }),
    confirmAllFacts: () => api.confirmAllFacts(meetingId),
    linkFactMention: async () => {
      // Takes its fact from another meeting, picking one whose object is a mention, as that is
      // what gets linked to a person.
      const { facts } = await api.listMeetingFacts('mtg_daniel')
      const mention = facts.find(({ object }) => object.kind === 'mention')
      return api.linkFactMention(mention?.id ?? '', 'object', personId)
    },
    removeFact: async () => api.removeFact(await someFact()),
    getMemorySettings: () => api.getMemorySettings(),
    setMemory: () => api.setMemory(false),
    // Stands after the calls that need a fact to work on.
    forgetAllFacts: () => api.forgetAllFacts(),

    listMeetings: () => api.listMeetings(),
    getMeeting: () => api.getMeeting(meetingId),
    updateMeeting: () => api.updateMeeting(meetingId, { title: 'Demo talk' }),
    prepareRecording: () => prepare(),
    prepareDebrief: () => api.prepareDebrief(recording, nextKey()),
    putRecordingFile: async () => api.putRecordingFile((await prepare()).upload, 'file:///a.m4a'),
    completeRecording: async () => sample.upload(await prepare()),
    getPlaybackAvailability: () => api.getPlaybackAvailability(meetingId),
    getPlaybackUrl: () => api.getPlaybackUrl(meetingId),
    relabelSpeaker: () => api.relabelSpeaker(meetingId, 'speaker_0', { kind: 'user' }),
    noneIsMe: () => api.noneIsMe(meetingId),
    // Accepted because the test sets transcriptionRetry to 'ok'.
    retryTranscription: () => api.retryTranscription('mtg_failed'),
    listRecapRevisions: () => api.listRecapRevisions(meetingId),
    // The edit builds on version 2 and makes version 3, which the restore below expects. The two
    // must stay in this order, with nothing between them that saves the recap again.
    updateRecap: () =>
      api.updateRecap(meetingId, { baseVersion: 2, content: { tldr: 'We talked.' } }),
    restoreRecapRevision: () =>
      api.restoreRecapRevision({ meetingId, revisionId: `rev_${meetingId}_1`, expectedVersion: 3 }),

    getFollowup: () => api.getFollowup(meetingId),
    markFollowupSent: () => api.markFollowupSent(meetingId, { channel: 'email' }),
    skipFollowupPrompt: () => api.skipFollowupPrompt(meetingId, 'followup'),
    getToday: () => api.getToday(today),
    listPromises: () => api.listPromises({ meetingId }),
    updatePromise: async () => {
      const { items } = await api.listPromises({ meetingId })
      return api.updatePromise(items[0]?.id ?? '', 'done')
    },
    listReminders: () => api.listReminders(),
    createReminder: () => api.createReminder({ text: 'Call', dueAt: isoAfter(0) }),
    updateReminder: () => api.updateReminder('rem_aisha', { status: 'done' }),
    regenerateRecap: () => api.regenerateRecap(meetingId),
    // The last of the meeting calls, since the others need mtg_lena to exist.
    deleteMeeting: () => api.deleteMeeting(meetingId),

    listCalendarConnections: () => api.listCalendarConnections(),
    startCalendarConnection: startSignIn,
    finishCalendarConnection: async () => {
      // Starts a sign-in of its own, because a state works only once, and reads the state from the
      // returned address as a client would. Any code will do: finishing only checks that there is
      // one.
      const state = new URL((await startSignIn()).url).searchParams.get('state') ?? ''
      return api.finishCalendarConnection({ state, code: 'any' })
    },
    setCalendarSync: async () => {
      const { accounts } = await api.listCalendarConnections()
      return api.setCalendarSync(accounts[0]?.calendars[0]?.id ?? '', false)
    },
    refreshCalendarEvents: () => api.refreshCalendarEvents(),
    listUpcomingCalendarEvents: () => api.listUpcomingCalendarEvents(today),
    // Follows the calls that need a connected account. It removes only the first one, not all of
    // them.
    disconnectCalendar: async () => {
      const { accounts } = await api.listCalendarConnections()
      return api.disconnectCalendar(accounts[0]?.id ?? '')
    },
    // Has to be last, as every call after it is refused.
    requestDeletion: () => api.requestDeletion(),
  }
  return calls
}

test('every operation of the facade is answered', async () => {
  // These settings give the calls something to work on: habits, facts, linked Macs and two
  // calendar accounts, and a retry that succeeds.
  const sample = sampleBackend({
    habitsSample: true,
    factsSample: true,
    transcriptionRetry: 'ok',
    macs: 'signed_in',
    calendar: 'ok',
    calendarSample: true,
  })
  const calls = everyCall(sample)
  // Compared in both directions, so a call without an operation fails just like an operation
  // without a call.
  expect(Object.keys(calls).sort()).toEqual(Object.keys(sample.api).sort())

  const refused: string[] = []
  // The calls run one at a time in the order written above, since later ones build on what earlier
  // ones left behind. Refusals are collected instead of thrown, so a single run names all the
  // operations that failed.
  for (const [name, call] of Object.entries(calls)) {
    await call().catch((error: unknown) => refused.push(`${name}: ${String(error)}`))
  }
  expect(refused).toEqual([])

  // The account is being deleted now, and nothing works any more.
  await expect(sample.api.getMe()).rejects.toMatchObject({
    problem: 'account_deletion_pending',
    message: 'This account is being deleted.',
  })
})

describe('the page’s address puts the sample backend into', () => {
  type Sample = OrvoApi
  const today = () => new Date().toISOString().slice(0, 10)

  // Each row gives a switch, its value, a way to read its effect and the result expected. The
  // value 3/10 is read as three done out of ten, while 3-10 does not have that form and yields
  // null. Where a refusal is expected, the row catches it and returns its problem, so that every
  // row resolves.
  test.each<[string, string, (api: Sample) => Promise<unknown>, unknown]>([
    [
      'memoryLearning',
      '3/10',
      async (api) => (await api.getMemorySettings()).learning,
      { done: 3, total: 10 },
    ],
    ['memoryLearning', '3-10', async (api) => (await api.getMemorySettings()).learning, null],
    // Consent comes before every other refusal.
    [
      'keepWarm',
      'error',
      async (api) => {
        await api.grantAiProcessingConsent('2026-11-15')
        return api.generateKeepWarm('per_lena').catch((error) => error.problem)
      },
      'service_unavailable',
    ],
    [
      'playback',
      'deleted',
      (api) => api.getPlaybackAvailability('mtg_lena'),
      { status: 'unavailable', reason: 'deleted' },
    ],
    [
      'transcription',
      'rate_limited',
      (api) => api.retryTranscription('mtg_failed'),
      { status: 'rate_limited', retryAfterMs: 18_000_000 },
    ],
    [
      'calendar',
      'events_error',
      (api) => api.listUpcomingCalendarEvents(today()).catch((error) => error.problem),
      'service_unavailable',
    ],
    ['macs', 'limit', async (api) => (await api.listLinkedMacs()).devices.length, 10],
    [
      'macSignIn',
      'rate_limited',
      (api) =>
        api
          .approveMacSignIn({ challenge: 'c', deviceName: 'Mac', platform: 'macos' })
          .catch((error) => error.problem),
      'rate_limited',
    ],
  ])('%s=%s', async (name, value, read, expected) => {
    // Clears what an earlier row set, so each row runs with exactly one switch and defaults for
    // the rest.
    mockAddress.clear()
    mockAddress.set(name, value)
    const { backend, dispose } = createSampleBackend()
    await expect(read(backend.api)).resolves.toEqual(expected)
    dispose()
  })
})

test('without switches the sample lives in the device’s time zone and has consented to nothing', async () => {
  mockAddress.clear()
  // An unknown value counts as no value: calendar falls back to 'ok', just like macSignIn, which
  // is not set at all.
  mockAddress.set('calendar', 'nonsense')
  expect(sampleOptions()).toMatchObject({
    timezone: new Intl.DateTimeFormat().resolvedOptions().timeZone,
    calendar: 'ok',
    macSignIn: 'ok',
  })
  const { backend, dispose } = createSampleBackend()
  expect((await backend.api.getMe()).aiProcessing.allowed).toBe(false)
  // The sample begins with one person the user has not seen yet.
  expect(await backend.api.newPeopleCount()).toBe(1)
  dispose()
})
