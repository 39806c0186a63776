import { OrvoApiError, RecordingFileMissingError } from '@/foundations/errors/orvoApiError'
import { disk, files } from '@/platform/testing/filesInMemory'

import { markTakeActive, markTakeSettled } from './activeTakes'
import {
  describeFsError,
  LocalRecordingError,
  recordingErrorMessage,
  RecordingLimitError,
  ScreenLockError,
  startFailureOf,
} from './recordingErrors'
import { createFileRecordingStore, recordingStoreFor, type RecordingToSave } from './recordingStore'
import { sweepUnclaimedRawTakes } from './sweepTakes'

const FOLDER = `${files.documents}recordings/user_1/`
const takeAt = (digit: string) =>
  `${files.documents}Audio/recording-${digit.repeat(8)}-0000-4000-8000-000000000000.m4a`

let warnings: jest.SpyInstance
let store: ReturnType<typeof createFileRecordingStore>
beforeEach(() => {
  warnings = jest.spyOn(console, 'warn').mockImplementation(() => {})
  disk.clear()
  store = createFileRecordingStore('user_1')
})
afterEach(() => jest.restoreAllMocks())

const toSave = (sourceUri: string, personId: string | null = null): RecordingToSave => ({
  sourceUri,
  transfer: 'move',
  contentType: 'audio/mp4',
  extension: '.m4a',
  durationSec: 60,
  personName: personId && 'Lena',
  meeting: {
    source: 'in_person',
    personId,
    context: null,
    startedAt: '2026-11-20T02:00:00.000Z',
    consentRecorded: true,
  },
})
const saveTake = (digit: string, personId?: string) => {
  disk.put(takeAt(digit), 'sound')
  return store.save(toSave(takeAt(digit), personId))
}
const note = (uri: string, more = {}) => ({
  uri,
  startedAt: '2026-11-20T02:00:00.000Z',
  capture: 'in_person' as const,
  contentType: 'audio/mp4',
  extension: '.m4a',
  ...more,
})

test('there is one store for each user, in a folder that the id can name', () => {
  expect(recordingStoreFor('user_1')).toBe(recordingStoreFor('user_1'))
  for (const id of ['', '..', 'a/b', 'a'.repeat(129)]) {
    expect(() => recordingStoreFor(id)).toThrow('cannot be used as a folder name')
  }
})

test('a take without sound is refused and leaves nothing behind', async () => {
  await expect(store.save(toSave(takeAt('1')))).rejects.toMatchObject({ code: 'missing_source' })
  disk.put(takeAt('1'), '')
  await expect(store.save(toSave(takeAt('1')))).rejects.toMatchObject({ code: 'empty_file' })
  expect(disk.addresses()).toEqual([takeAt('1')])
})

test('the list has what can be uploaded, oldest first, and names what cannot', async () => {
  const clock = jest.spyOn(Date.prototype, 'toISOString')
  clock.mockReturnValueOnce('2026-11-20T03:00:00.000Z')
  const later = await saveTake('1')
  clock.mockReturnValueOnce('2026-11-20T02:00:00.000Z')
  const earlier = await saveTake('2')
  const silent = await saveTake('3')
  disk.remove(store.uriOf(silent))
  disk.put(`${FOLDER}old.json`, JSON.stringify({ ...later, version: 2 }))
  disk.put(`${FOLDER}torn.json`, '{"version":3,"id"')
  await store.noteRawTake(note(takeAt('4')))

  const { recordings, problems } = await store.list()
  expect(recordings.map(({ id }) => id)).toEqual([earlier.id, later.id])
  expect(problems.map((line) => line.replace(silent.id, 'silent')).sort()).toEqual([
    'old.json: LocalRecordingError: old.json is not a version 3 recording',
    expect.stringMatching(/^silent\.json: LocalRecordingError: Audio for .* is missing$/),
    'torn.json: LocalRecordingError: torn.json is not valid JSON',
  ])

  // The next start clears away what has no sound, and keeps counting what is damaged.
  await store.recoverRawTakes(new Set([takeAt('4')]))
  expect((await store.list()).problems).toHaveLength(2)

  disk.put(`${FOLDER}torn.m4a`, 'sound')
  await store.remove('torn')
  await store.remove('never-was')
  expect(disk.addresses().filter((address) => address.includes('torn'))).toEqual([])
})

test('a recording is not called damaged while it is being saved, and is told of once it is there', async () => {
  disk.put(takeAt('1'), 'sound')
  const seen: number[] = []
  store.subscribe(() => void store.list().then((list) => seen.push(list.recordings.length)))
  const saving = store.save(toSave(takeAt('1')))
  for (let turn = 0; turn < 30; turn += 1) {
    expect((await store.list()).problems).toEqual([])
  }
  await saving
  await store.list()
  expect(seen).toEqual([1])
})

test('progress written by two at once is all kept', async () => {
  const { id } = await saveTake('1')
  await Promise.all([
    store.updateProgress(id, { meetingId: 'mtg_1' }),
    store.updateProgress(id, { recordingId: 'rec_1' }),
    store.forgetPerson('nobody'),
  ])
  expect((await store.get(id))?.progress).toEqual({
    meetingId: 'mtg_1',
    recordingId: 'rec_1',
    fileUploaded: false,
  })
})

test('a deleted person leaves the recordings, which stay', async () => {
  const [withLena, withAda] = [await saveTake('1', 'per_lena'), await saveTake('2', 'per_ada')]
  expect(await store.forgetPerson('per_lena')).toBe(1)
  expect(await store.get(withLena.id)).toMatchObject({
    personName: null,
    meeting: { personId: null },
  })
  expect(await store.get(withAda.id)).toEqual(withAda)
})

test('a person chosen after the recording was saved is kept with it', async () => {
  const { id } = await saveTake('1')
  await store.setPerson(id, 'per_lena', 'Lena')
  await store.setPerson('sent meanwhile', 'per_lena', 'Lena')
  expect((await store.list()).recordings).toMatchObject([
    { id, personName: 'Lena', meeting: { personId: 'per_lena' } },
  ])
})

test('takes left behind are saved, or cleared away when there is nothing in them', async () => {
  const [good, empty, gone, live, chosen] = ['1', '2', '3', '4', '5'].map(takeAt) as string[]
  for (const uri of [good, empty, gone, live, chosen]) {
    await store.noteRawTake(note(uri!, { calendarEventId: 'evt_1' }))
  }
  await store.noteRawTake(note(good!))
  for (const uri of [good, live, chosen]) disk.put(uri!, 'sound')
  disk.put(empty!, '')
  markTakeActive(live!)

  expect(await store.recoverRawTakes(new Set([chosen!]))).toEqual({
    imported: 1,
    deleted: 1,
    dropped: 1,
    failed: 0,
  })
  const { recordings } = await store.list()
  expect(recordings).toMatchObject([
    {
      durationSec: null,
      meeting: { source: 'in_person', calendarEventId: 'evt_1', consentRecorded: false },
    },
  ])
  markTakeSettled(live!)
  expect(await store.discardRawTakes(new Set([chosen!]))).toBe(1)
  await store.discardRaw(chosen!)
  expect(disk.addresses().filter((address) => !address.includes(recordings[0]!.id))).toEqual([])
})

test('a journal that cannot be read just now is not written over', async () => {
  await store.noteRawTake(note(takeAt('1')))
  disk.put(takeAt('1'), 'sound')
  jest.spyOn(files, 'readText').mockRejectedValue(new Error('locked'))
  await expect(store.noteRawTake(note(takeAt('2')))).rejects.toMatchObject({ code: 'io' })
  expect(await store.recoverRawTakes(new Set())).toMatchObject({ failed: 1 })
  expect(await sweepUnclaimedRawTakes([])).toBe(0)

  jest.mocked(files.readText).mockRestore()
  expect(await store.recoverRawTakes(new Set())).toMatchObject({ imported: 1 })
})

test('a damaged note does not cost the others', async () => {
  disk.put(`${FOLDER}raw-takes.journal`, JSON.stringify([{ startedAt: 'x' }, note(takeAt('1'))]))
  disk.put(takeAt('1'), 'sound')
  expect(await store.recoverRawTakes(new Set())).toMatchObject({ imported: 1 })
  expect(warnings).toHaveBeenCalledWith('[recording] dropped 1 malformed raw-take note(s)')
})

test('the sweep deletes only takes that no account claims', async () => {
  const [unclaimed, noted, spared] = ['1', '2', '3'].map(takeAt) as string[]
  const foreign = `${files.documents}Audio/voice-memo.m4a`
  for (const address of [unclaimed, noted, spared, foreign]) disk.put(address!, 'sound')
  // Noted before an update moved the app's folder.
  const oldAddress = noted!.replace(files.documents, 'file:///old-container/')
  await createFileRecordingStore('user_2').noteRawTake(note(oldAddress))
  expect(await sweepUnclaimedRawTakes([spared!])).toBe(1)
  expect(disk.contentOf(unclaimed!)).toBeUndefined()
  for (const address of [noted, spared, foreign]) expect(disk.contentOf(address!)).toBe('sound')
})

const STORAGE = 'Orvo could not save the recording on this phone. Check free storage and try again.'
test.each([
  [new RecordingLimitError('Too long.'), 'Too long.'],
  [new ScreenLockError(), /^Orvo could not keep the screen on/],
  [new LocalRecordingError('io', 'Could not write'), STORAGE],
  [new DOMException('', 'QuotaExceededError'), STORAGE],
  [
    new OrvoApiError('not_found', '', { cause: new RecordingFileMissingError() }),
    'The recording file is missing on this phone.',
  ],
  [new Error('Failed to configure audio session: error -50'), /^The microphone is in use/],
  [new Error('Failed to prepare recorder'), /^Orvo could not create the recording file/],
  [{ code: 'ERR_RECORDING_DISABLED' }, /^The microphone could not start/],
  [new Error('boom'), 'Something went wrong. Please try again.'],
])('%s is told in plain words', (thrown, sentence) => {
  expect(recordingErrorMessage(thrown)).toMatch(sentence)
})

test('the status of the system is read from the message', () => {
  const osStatus = (message: string) => startFailureOf(new Error(message)).osStatus
  expect(osStatus('Failed to create recorder: error -561 (error 2)')).toBe(-561)
  expect(osStatus('Error 5, error 1234567890123')).toBeUndefined()
})

test.each([
  ["Could not open 'Lena's talk.m4a'", 'Could not open <name>'],
  ["It doesn't fit", "It doesn't fit"],
  ['“Lena.m4a” couldn’t be moved to "Docs"', '<name> couldn’t be moved to <name>'],
  ["No file 'file:///private/var/mobile/Containers/Lena talk.m4a'.", 'No file <path>.'],
  ['/data/user/0/orvo/files is full', '/data/user/0/orvo/files is full'],
])('the log line of "%s" names no file', (message, line) => {
  expect(describeFsError(new Error(message))).toBe(`Error: ${line}`)
})
