/*
 * Runs the meeting operations end to end against a sampleBackend that each test makes for itself,
 * from preparing an upload to deleting what came of it. Time stands in clock.now and is moved by
 * hand; tickets that lapse and meetings that move on are noticed at the next call, not by waiting.
 * Refusals are matched by their problem or message, and several tests then read the state again to
 * see what the refused call left behind.
 */
import { SAMPLE_NOW, sampleBackend } from '../testing/sampleBackend'

const MB = 1_048_576

test('the same key gives the same ticket, even an expired one, whatever else is sent', async () => {
  const { api, clock, recording } = sampleBackend()
  const first = await api.prepareDebrief(recording, 'same-key-1')
  // Twenty minutes outlast the ticket's fifteen, so the reply given again holds a ticket that has
  // already lapsed.
  clock.now += 20 * 60_000
  // Both prepare operations share one store of replies and look the key up before they check the
  // upload, so neither the other operation nor the other content type matters.
  const second = await api.prepareRecording(
    { ...recording, contentType: 'text/plain' },
    'same-key-1',
  )
  expect(second).toEqual(first)
  // A replay that issued a ticket of its own would show here as a second recording.
  expect((await api.getMeeting(first.meeting.id)).recordings).toHaveLength(1)
})

// Each row changes one part of the request that prepare sends. Nothing may be stored before the
// last check has passed: the upload, the calendar event, the start and the people are all looked
// at before the meeting is put into the state.
test.each([
  ['a type nobody can play', { contentType: 'audio/ogg' }, 'unsupported_media_type'],
  ['an empty file', { expectedBytes: 0 }, 'validation_failed'],
  ['one byte too many', { expectedBytes: 500 * MB + 1 }, 'payload_too_large'],
  ['no length at all', { durationSeconds: 0 }, 'validation_failed'],
  ['a start without an offset', { startedAt: '2026-11-20T02:00:00' }, 'validation_failed'],
  ['somebody unknown', { personIds: ['per_x'] }, 'not_found'],
  ['an unknown calendar event', { calendarEventId: 'evt_x' }, 'not_found'],
  ['a meeting that has its recording', { meetingId: 'mtg_lena' }, 'invalid_state'],
])('%s is refused and leaves no meeting behind', async (_what, more, problem) => {
  const { api, prepare } = sampleBackend()
  const before = (await api.listMeetings()).items.length
  await expect(prepare(more)).rejects.toMatchObject({ problem })
  expect((await api.listMeetings()).items).toHaveLength(before)
})

test('exactly the largest file is accepted, and nothing without consent', async () => {
  const { api, prepare } = sampleBackend()
  // Both limits are inclusive: 500 * MB passes, while the table above has 500 * MB + 1 refused.
  await expect(prepare({ expectedBytes: 500 * MB, durationSeconds: 21_600 })).resolves.toBeTruthy()
  await api.withdrawAiProcessingConsent()
  await expect(prepare()).rejects.toMatchObject({ problem: 'consent_required' })
})

test('a meeting recorded for a calendar event takes its title, and the event knows the meeting', async () => {
  const { api, prepare } = sampleBackend({ calendar: 'ok', calendarSample: true })
  const event = (await api.listUpcomingCalendarEvents('2026-11-20')).events.find(
    ({ id }) => id === 'evt_demo',
  )
  // The event's title is taken only where the request brings none.
  const { meeting } = await prepare({ calendarEventId: 'evt_demo' })
  expect(meeting.title).toBe(event?.title)
  const { events } = await api.listUpcomingCalendarEvents('2026-11-20')
  expect(events.find(({ id }) => id === 'evt_demo')?.meetingId).toBe(meeting.id)
})

test('a file must arrive before its ticket lapses; after that the meeting takes a new one', async () => {
  const { api, clock, prepare, upload, nextKey } = sampleBackend()
  const late = await prepare()
  // A new key for each call makes it a request of its own; a key that was already answered would
  // get the earlier reply back.
  const complete = () => api.completeRecording(late.recording.id, {}, nextKey())
  await expect(complete()).rejects.toMatchObject({
    message: 'The file has not reached storage yet',
  })

  await api.putRecordingFile(late.upload, 'file:///take.m4a')
  // At the very instant of expiry the ticket still counts, so one more millisecond is needed to
  // make it lapse.
  clock.now += 15 * 60_000 + 1
  await expect(complete()).rejects.toMatchObject({ problem: 'invalid_state' })
  const { id: meetingId } = late.meeting
  // The refused completion leaves a lasting mark, and upload_expired is one of the two failures
  // after which a meeting may be prepared again.
  expect((await api.getMeeting(meetingId)).meeting.failureReason).toBe('upload_expired')

  const again = await prepare({ meetingId })
  expect(again.meeting).toMatchObject({ id: meetingId, status: 'awaiting_upload' })
  await upload(again)
  // The upload helper has already completed this recording. With the key it used, the answer would
  // be the stored reply instead of a conflict.
  await expect(api.completeRecording(again.recording.id, {}, nextKey())).rejects.toMatchObject({
    problem: 'conflict',
  })
})

test('a forgotten ticket that lapses does not fail a meeting that a later one has filled', async () => {
  const { api, clock, prepare, upload, nextKey } = sampleBackend()
  const forgotten = await prepare()
  const { id: meetingId } = forgotten.meeting
  // The meeting is still awaiting its upload, so it can hold two pending recordings at once.
  await upload(await prepare({ meetingId }))
  clock.now += 15 * 60_000 + 1
  await expect(api.completeRecording(forgotten.recording.id, {}, nextKey())).rejects.toMatchObject({
    problem: 'invalid_state',
  })
  // The lapse marks only the forgotten recording, because the meeting had left awaiting_upload by
  // then.
  expect((await api.getMeeting(meetingId)).meeting.status).toBe('ready')
})

test('a file that storage could not keep has not arrived', async () => {
  let isFull = true
  const { prepare, upload } = sampleBackend({
    retainUploadedFile: async () => {
      if (isFull) throw new Error('disk full')
    },
  })
  const prepared = await prepare()
  // The failure comes before the recording is marked as arrived, which leaves the ticket as it
  // was; the same one succeeds below.
  await expect(upload(prepared)).rejects.toMatchObject({
    message: 'Mock storage could not keep the file: Error: disk full',
  })
  isFull = false
  await expect(upload(prepared)).resolves.toMatchObject({ meeting: { status: 'transcribing' } })
})

test('meetings come newest first, page by page, and a cursor fits only its own list', async () => {
  const { api } = sampleBackend()
  const all = (await api.listMeetings()).items
  // Joining stamp and id lets one text sort stand for both comparisons of the list: newest first,
  // then the higher id.
  const stamps = all.map(({ createdAt, id }) => createdAt + id)
  expect(stamps).toEqual([...stamps].sort().reverse())

  const paged: string[] = []
  let cursor: string | undefined
  do {
    const page = await api.listMeetings({ limit: 3, cursor })
    paged.push(...page.items.map(({ id }) => id))
    cursor = page.nextCursor ?? undefined
  } while (cursor)
  expect(paged).toEqual(all.map(({ id }) => id))

  // The status is looked for on each page of the person's meetings, so a page may be short.
  const lena = { personId: 'per_lena', status: 'recapping', limit: 1 } as const
  // The one row on this page is a meeting of the person's in another status. It is dropped after
  // the page was cut, so the page is empty and still has a cursor.
  const short = await api.listMeetings(lena)
  expect(short).toMatchObject({ items: [], nextCursor: expect.any(String) })
  const next = { ...lena, cursor: short.nextCursor ?? '' }
  expect((await api.listMeetings(next)).items.map(({ id }) => id)).toEqual(['mtg_pending'])
  // The cursor begins with the filters it was made for, so another person makes it invalid.
  await expect(api.listMeetings({ ...next, personId: 'per_marco' })).rejects.toMatchObject({
    message: 'Invalid meeting cursor',
  })
  // Too small, too large and not whole; 1 to 100 is the range that passes.
  for (const limit of [0, 101, 2.5]) {
    await expect(api.listMeetings({ limit })).rejects.toMatchObject({
      message: 'Invalid page limit',
    })
  }
})

test('a refused change of a meeting changes none of it', async () => {
  const { api } = sampleBackend()
  const before = await api.getMeeting('mtg_lena')
  // The last three patches pair a good title with a bad part. An update that wrote the title
  // before checking the rest would be caught by the comparison below.
  for (const patch of [
    {},
    { title: 'New', context: ' ' },
    { title: 'New', personIds: ['per_lena', 'per_lena'] },
    { title: 'New', identityId: 'idn_x' },
  ]) {
    await expect(api.updateMeeting('mtg_lena', patch)).rejects.toMatchObject({
      problem: 'validation_failed',
    })
  }
  expect(await api.getMeeting('mtg_lena')).toEqual(before)
  // This meeting is a debrief, and a debrief takes no consent, whatever the value.
  await expect(api.updateMeeting('mtg_aisha', { consentRecorded: true })).rejects.toMatchObject({
    problem: 'invalid_state',
  })
})

test('a deleted meeting takes its recordings and events along, but no reminder', async () => {
  const { api } = sampleBackend()
  await api.deleteMeeting('mtg_aisha')
  const { items: reminders } = await api.listReminders({ personId: 'per_aisha' })
  // The reminder outlives its meeting and only loses the link to it.
  expect(reminders).toEqual([expect.objectContaining({ meetingId: null })])
  const { items: events } = await api.listPersonTimeline('per_aisha')
  expect(events.map(({ kind }) => kind)).toEqual(['reminder_created'])
  expect(await api.listRecapRevisions('mtg_aisha')).toEqual([])
})

test('a transcription that keeps failing can be tried three times a day', async () => {
  const { api, clock } = sampleBackend({ transcriptionRetry: 'fails_again' })
  const id = 'mtg_failed'
  for (let retry = 0; retry < 3; retry++) {
    expect(await api.retryTranscription(id)).toEqual({ status: 'queued' })
    // The first retry is still transcribing, so this one is refused and does not use up one of the
    // three.
    expect(await api.retryTranscription(id)).toMatchObject({ reason: 'already_running' })
    // Half of the recap delay, the moment at which failAgain lets the transcription fail. The
    // failure is stamped with that moment, hence the equality with the clock.
    clock.now += 2000
    expect((await api.getMeeting(id)).meeting).toMatchObject({
      status: 'failed',
      failureReason: 'transcription_failed',
      updatedAt: new Date(clock.now).toISOString(),
    })
  }
  // The retries began at 0, 2000 and 4000 ms and the clock now stands at 6000, so the oldest frees
  // its place in 86_400_000 - 6000 = 86_394_000 ms.
  expect(await api.retryTranscription(id)).toEqual({
    status: 'rate_limited',
    retryAfterMs: SAMPLE_NOW + 86_400_000 - clock.now,
  })
  await api.withdrawAiProcessingConsent()
  expect((await api.getMeeting(id)).transcriptionRetry).toBe('consent_missing')
})
