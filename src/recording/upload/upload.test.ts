/*
 * Checks what happens to a recording between the phone and the backend when calls are cut,
 * repeated or cancelled, and what deleting leaves. Before each test a new phone gets a take on its
 * disk; a typical test saves it, breaks a chosen call with `cutLineAt`, and uploads again from
 * what the store now holds. Results are read past the breakable line, through `phone.mock`,
 * `phone.received` and the addresses on the disk.
 */
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { disk } from '@/platform/testing/filesInMemory'

import type { MeetingDraft } from '../store/localRecording'
import { createFileRecordingStore } from '../store/recordingStore'
import {
  deleteMeetingEverywhere,
  deleteRecordingEverywhere,
  removeAllLocalRecordings,
} from './deleteEverywhere'
import { cancelUpload, isUploading, joinUpload } from './runningUploads'
import { phoneWithTake, TAKE, TALK, type Phone } from './testing/phone'
import { uploadLocalRecording } from './uploadLocalRecording'
import {
  checkRecordingLimits,
  debriefPrepareInput,
  durationOf,
  recordingPrepareInput,
} from './uploadRules'

let phone: Phone
beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  phone = phoneWithTake()
  // Has to follow `phoneWithTake`, which empties the disk. Saving moves this file away, so a test
  // that saves twice puts it there again.
  disk.put(TAKE, TALK)
})
afterEach(() => jest.restoreAllMocks())

const debrief: Partial<MeetingDraft> = { source: 'debrief', consentRecorded: false }
const saveAs = async (draft: Partial<MeetingDraft>) => {
  const { meeting } = phone.take()
  return phone.save({ meeting: { ...meeting, ...draft } })
}
/**
 * How far an upload got is found in the store, so a second upload starts from the recording read
 * afresh.
 */
const again = async (id: string) => (await phone.store.get(id))!

/**
 * Asks the mock, so the question is neither counted in `phone.calls` nor hit by a cut. A rejection
 * of whatever kind counts as absent.
 */
const isOnOrvo = (meetingId: string) => phone.mock.getMeeting(meetingId).then(Boolean, () => false)

const MB = 1024 * 1024
// Each row breaks one limit: 60 MB would pass for a meeting and fails as a debrief, and 21,601 and
// 301 seconds lie one second over 6 hours and 5 minutes.
test.each([
  [
    'audio/ogg',
    1,
    1,
    false,
    'Orvo can use audio or video files (m4a, aac, mp3, wav, webm, mp4, mov).',
  ],
  ['audio/mp4', 0, 1, false, 'The recording is empty. Nothing was captured.'],
  ['audio/mp4', 600 * MB, 1, false, 'Recordings are limited to 500 MB.'],
  ['audio/mp4', 60 * MB, 1, true, 'Recordings are limited to 50 MB.'],
  ['audio/mp4', 1, 21_601, false, 'Recordings are limited to 6 hours.'],
  ['audio/mp4', 1, 301, true, 'Debriefs are limited to 5 minutes.'],
])(
  '%s, %d bytes, %d s, debrief %s: "%s"',
  async (contentType, byteSize, durationSec, isDebrief, sentence) => {
    const recording = await phone.save()
    const check = () =>
      checkRecordingLimits({ ...recording, contentType, byteSize, durationSec }, isDebrief)
    expect(check).toThrow(sentence)
  },
)

test('the backend is told what is known, and nothing else', async () => {
  const recording = await saveAs({ source: 'import', personId: null })
  expect(recordingPrepareInput(recording)).toEqual({
    source: 'import',
    personIds: [],
    consentRecorded: true,
    startedAt: phone.startedAt,
    contentType: 'audio/mp4',
    expectedBytes: TALK.length,
    durationSeconds: 90,
    originalFilename: recording.fileName,
  })
  expect(Object.keys(debriefPrepareInput(recording))).toEqual([
    'personIds',
    'startedAt',
    'contentType',
    'expectedBytes',
    'durationSeconds',
  ])
  // Less than a second is rounded up to 1; 0 and null leave the field out.
  const seconds = [0.4, 0, null].map((durationSec) => durationOf({ ...recording, durationSec }))
  expect(seconds).toEqual([{ durationSeconds: 1 }, {}, {}])
})

test('the progress goes evenly from nothing to all', async () => {
  const seen: number[] = []
  const { api, store } = phone
  const onProgress = ({ fraction }: { fraction: number }) => seen.push(Number(fraction.toFixed(4)))
  await uploadLocalRecording({ api, store, onProgress }, await phone.save())
  // The transfer fills the span from 0.1 to 0.95: a quarter of the sound gives 0.1 + 0.25 * 0.85 =
  // 0.3125. A value may repeat, but none goes back.
  expect(seen).toEqual([0, 0.1, 0.3125, 0.525, 0.7375, 0.95, 0.95, 0.99, 1])
})

test('a recording that is sent again keeps its meeting and changes only the key of the question', async () => {
  const recording = await phone.save()
  const prepare = jest.spyOn(phone.mock, 'prepareRecording')
  const complete = jest.spyOn(phone.mock, 'completeRecording')
  // Two calls pass and the third is cut, so the meeting exists while the recording still waits.
  phone.cutLineAt(2, 'unsent')
  await phone.upload(recording).catch(() => {})
  phone.clock.now += 20 * 60_000
  // The ticket has lapsed, so the sound goes once more within this one upload.
  await phone.upload(await again(recording.id))

  const [first, second] = prepare.mock.calls
  expect(first![1]).toBe(recording.idempotency.prepare)
  expect(first![0].meetingId).toBeUndefined()
  expect(second![1]).toMatch(new RegExp(`^${recording.idempotency.prepare}_[0-9a-z-]+$`))
  expect(second![0].meetingId).toMatch(/^mtg/)
  // One key for all completions lets the backend see a repeated one as the same request.
  expect(new Set(complete.mock.calls.map(([, , key]) => key))).toEqual(
    new Set([recording.idempotency.complete]),
  )
})

test('a debrief that is sent again gets a new meeting, and its empty one goes', async () => {
  const recording = await saveAs(debrief)
  // The meeting is made but has no sound. The second upload deletes it and asks for another under
  // a new key.
  phone.cutLineAt(1, 'unsent')
  await phone.upload(recording).catch(() => {})
  const { meetingId } = (await again(recording.id)).progress
  const outcome = await phone.upload(await again(recording.id))
  expect(outcome).toMatchObject({ meetingStatus: 'transcribing', localCleanup: 'deleted' })
  expect(outcome.meetingId).not.toBe(meetingId)
  expect(await isOnOrvo(meetingId!)).toBe(false)
})

test('cancelling stops the transfer at once, and the recording can be sent later', async () => {
  const { id } = await phone.save()
  let transferring = () => {}
  const transfer = new Promise<void>((resolve) => (transferring = resolve))
  // Hangs until it is aborted, and then fails with a network error; the upload still has to end as
  // cancelled.
  const putRecordingFile: typeof phone.api.putRecordingFile = (_ticket, _address, _tell, signal) =>
    new Promise((_resolve, reject) => {
      signal?.addEventListener('abort', () => reject(new OrvoApiError('network', 'stopped')))
      transferring()
    })
  const upload = joinUpload({ ...phone.sampleApi, putRecordingFile }, phone.store, id).outcome
  // Attached before the cancelling, because the outcome would otherwise reject with no handler and
  // count as unhandled.
  const failed = expect(upload).rejects.toMatchObject({ name: 'UploadCancelledError' })
  await transfer
  expect(await cancelUpload(id)).toBeNull()
  await failed
  expect(isUploading(id)).toBe(false)
  await phone.upload(await again(id))
  expect(phone.received).toEqual([TALK])
})

test.each([1, 2, 3])(
  'who is chosen once the meeting is made gets on it, though the line breaks after %d calls',
  async (calls) => {
    const { id } = await phone.save()
    const prepare = phone.mock.prepareRecording
    // Stands for changes made while the first prepare is on its way: `per_aisha` is added on Orvo,
    // and `per_marco` is chosen on the phone instead of `per_lena`. The upload must merge both, so
    // `per_marco` takes the old place and `per_aisha` stays. Later prepares run the original.
    jest.spyOn(phone.mock, 'prepareRecording').mockImplementationOnce(async (...asked) => {
      const reply = await prepare(...asked)
      await phone.mock.updateMeeting(reply.meeting.id, { personIds: ['per_lena', 'per_aisha'] })
      await phone.store.setPerson(id, 'per_marco', 'Marco')
      return reply
    })
    phone.cutLineAt(calls, 'unsent')
    await expect(phone.upload(await again(id))).rejects.toMatchObject({ code: 'network' })
    const { meetingId } = await phone.upload(await again(id))
    const { people } = (await phone.mock.getMeeting(meetingId)).meeting
    expect(people.map((person) => person.id)).toEqual(['per_marco', 'per_aisha'])
    expect(disk.addresses()).toEqual([])
  },
)

test('deleting spares what Orvo has received, unless all of it is to go', async () => {
  const remove = (id: string, policy: 'discard' | 'keep_if_received', knownMeetingId?: string) =>
    deleteRecordingEverywhere(phone.api, phone.store, id, { policy, knownMeetingId })

  const { id } = await phone.save()
  const calls = phone.calls.length
  // The third call is carried out but its answer is lost: Orvo has the sound, and the phone has
  // not heard of it.
  phone.cutLineAt(2, 'unanswered')
  await phone.upload(await again(id)).catch(() => {})
  const { meetingId } = (await again(id)).progress
  expect(await remove(id, 'keep_if_received')).toBe('kept_on_orvo')
  expect(await phone.store.get(id)).toBeNull()
  expect(await isOnOrvo(meetingId!)).toBe(true)
  // The local recording is gone, and its progress with it, so the meeting has to be named.
  expect(await remove(id, 'discard', meetingId!)).toBe('deleted')
  expect(await isOnOrvo(meetingId!)).toBe(false)
  expect(phone.calls.length).toBeGreaterThan(calls)

  disk.put(TAKE, TALK)
  const neverSent = await phone.save()
  const before = phone.calls.length
  expect(await remove(neverSent.id, 'keep_if_received')).toBe('deleted')
  expect(phone.calls).toHaveLength(before)
})

test('a deleted meeting takes its waiting recording along', async () => {
  const { id } = await phone.save()
  phone.cutLineAt(1, 'unsent')
  await phone.upload(await again(id)).catch(() => {})
  const { meetingId } = (await again(id)).progress
  await deleteMeetingEverywhere(phone.api, phone.store, meetingId!)
  expect(disk.addresses()).toEqual([])
  // With the meeting and its recording both gone, the backend's refusal reaches the caller.
  await expect(deleteMeetingEverywhere(phone.api, phone.store, meetingId!)).rejects.toMatchObject({
    code: 'not_found',
  })
})

test('a deleted account leaves only what cannot be read, and says so', async () => {
  const { id } = await phone.save()
  await phone.record()
  const damaged = phone.store.uriOf(await again(id)).replace(/[^/]+$/, 'old.json')
  disk.put(damaged, '{}')
  // The saved recording counts as removed and `old.json` as failed; the take in progress counts as
  // neither.
  await expect(removeAllLocalRecordings(phone.store)).resolves.toEqual({ removed: 1, failed: 1 })
  // The take is still being recorded.
  expect(disk.addresses().filter((address) => !/journal|closed/.test(address))).toEqual([
    TAKE,
    damaged,
  ])
})

test('what another window saves after the account was deleted does not stay, until it is let in again', async () => {
  // A second store for the same user, made before the deletion, so it has to learn of the closing
  // from the disk.
  const otherWindow = createFileRecordingStore('user_1')
  await removeAllLocalRecordings(phone.store)
  await otherWindow.save(phone.take())
  expect(disk.addresses()).toEqual([expect.stringContaining('closed')])

  await phone.store.reopen()
  disk.put(TAKE, TALK)
  await otherWindow.save(phone.take())
  expect((await phone.store.list()).recordings).toHaveLength(1)
  // A full disk must not keep an account from being emptied.
  disk.isFull = true
  await expect(removeAllLocalRecordings(phone.store)).resolves.toEqual({ removed: 1, failed: 0 })
})
