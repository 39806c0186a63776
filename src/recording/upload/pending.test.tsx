/*
 * Drives the screens and rules around recordings that wait on the phone, with real stores over an
 * in-memory disk and a sample backend. `phoneWithTake` comes first where a test uses it, because
 * it empties the disk and settles takes still marked active. The test then saves a recording,
 * renders a component or hook under the context it needs, and reads the screen, the hook's state,
 * the disk or `phone.received`. The router and the lock between windows are replaced, so a test
 * decides when another window is done.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native'
import type { ReactNode } from 'react'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import { BackendContextProvider } from '@/foundations/api/backendContext'
import { disk } from '@/platform/testing/filesInMemory'

import { markTakeSettled } from '../store/activeTakes'
import { createFileRecordingStore, recordingStoreFor } from '../store/recordingStore'
import { removeAllLocalRecordings, useEmptyDeletedAccounts } from './deleteEverywhere'
import { checkImportedFile, formatBytes } from './importRules'
import { PendingUploadsBanner } from './PendingUploadsBanner'
import { PendingUploadsList } from './PendingUploadsList'
import { describePending } from './pendingWording'
import { recoverTakesOnce } from './recoverTakes'
import { phoneWithTake, TAKE, TALK } from './testing/phone'
import { useUploadFlow } from './uploadFlow'

const mockPush = jest.fn()
jest.mock('expo-router', () => {
  const { useEffect } = jest.requireActual<typeof import('react')>('react')
  return {
    useRouter: () => ({ push: mockPush }),
    useFocusEffect: (effect: () => void) => useEffect(effect, [effect]),
  }
})

/** Until another window has ended its own upload. */
let mockTurn: Promise<unknown> = Promise.resolve()
jest.mock('@/platform/otherWindows', () => ({
  ...jest.requireActual<object>('@/platform/otherWindows'),
  // Uploads queue behind `mockTurn`, which is read at the call, so a test can set it beforehand.
  // Other locks run straight away. `joinUpload` is caught because the names of its locks start
  // with "upload".
  runAlone: (name: string, operation: () => Promise<unknown>) =>
    name.startsWith('upload') ? mockTurn.then(operation) : operation(),
}))

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation(() => {}))
afterEach(() => jest.restoreAllMocks())

const session = { userId: 'user_1' } as SessionValue
const asUser = ({ children }: { children: ReactNode }) => (
  <SessionContext.Provider value={session}>{children}</SessionContext.Provider>
)
/**
 * A timer fires after the promise callbacks already queued, so what the in-memory disk answers has
 * reached the state by then; `act` applies the renders.
 */
const settled = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, 0)))

test('the banner follows what waits on this phone and leads to it', async () => {
  const phone = phoneWithTake()
  const store = recordingStoreFor('user_1')
  render(<PendingUploadsBanner />, { wrapper: asUser })
  await settled()
  expect(screen.toJSON()).toBeNull()

  await phone.record()
  const { id } = await store.save(phone.take())
  await settled()
  fireEvent.press(screen.getByLabelText('1 recording waiting to upload. Open to upload.'))
  expect(mockPush).toHaveBeenCalledWith('/import')

  // The address is worked out before `remove`, since `get` finds nothing afterwards. An `old.json`
  // in the same folder that holds no recording counts as one damaged entry.
  disk.put(store.uriOf((await store.get(id))!).replace(/[^/]+$/, 'old.json'), '{}')
  await store.remove(id)
  await settled()
  expect(screen.getByText('1 saved recording could not be read')).toBeTruthy()
})

test('each waiting recording can be sent or deleted', async () => {
  const phone = phoneWithTake()
  disk.put(TAKE, TALK)
  const recording = await phone.save()
  const [onRetry, onDelete] = [jest.fn(), jest.fn()]
  const props = { recordings: [recording], problems: ['a', 'b'], onRetry, onDelete }
  render(<PendingUploadsList {...props} disabled={false} />)
  fireEvent.press(screen.getByText('Upload now'))
  fireEvent.press(screen.getByText('Delete'))
  expect([onRetry, onDelete].map((fn) => fn.mock.calls)).toEqual([[[recording]], [[recording]]])
  expect(screen.getByText('2 saved recordings could not be read.')).toBeTruthy()

  // Taken from the start of the recording itself, so the day reads "today" whenever the test runs.
  // The 90 seconds of the take round up to 2 min.
  const now = new Date(recording.meeting.startedAt)
  expect(describePending(recording, now)).toBe('Recording with Lena · today · 2 min · 1 KB')
  // Without a length that part falls away, separator included; 12,900,000 / 1,048,576 is 12.3,
  // told as 12 MB.
  const imported = { ...recording, personName: null, durationSec: null, byteSize: 12_900_000 }
  expect(describePending(imported, now)).toBe('Recording · today · 12 MB')
})

test('two screens that send the same recording both end with its meeting, after a failure too', async () => {
  const phone = phoneWithTake()
  disk.put(TAKE, TALK)
  const recording = await phone.save()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <BackendContextProvider backend={phone}>{children}</BackendContextProvider>
  )
  const [one, other] = [1, 2].map(() => renderHook(() => useUploadFlow(phone.store), { wrapper }))
  const flows = [one!, other!]

  // One call passes, so a meeting exists, and the next is cut before it is sent. The position is
  // counted from the calls so far and hit once, so the retry gets through.
  phone.cutLineAt(1, 'unsent')
  await act(() => Promise.all(flows.map(({ result }) => result.current.upload(recording))))
  for (const { result } of flows) {
    // With what was reached, so that the next try goes on from there.
    expect(result.current.state).toMatchObject({
      status: 'failed',
      recording: { progress: { meetingId: expect.any(String) } },
    })
  }
  await act(() => Promise.all(flows.map(({ result }) => result.current.retry())))
  const states = flows.map(({ result }) => result.current.state)
  expect(states[0]).toMatchObject({ status: 'done', meetingStatus: 'transcribing' })
  expect(states[1]).toEqual(states[0])
  expect(phone.received).toEqual([TALK])
  act(() => one!.result.current.reset())
  expect(one!.result.current.state.status).toBe('idle')
})

test('a recording that another window is sending is not sent twice, and no failure afterwards', async () => {
  const phone = phoneWithTake()
  disk.put(TAKE, TALK)
  const recording = await phone.save()
  // Sent past `joinUpload`, as another window would, so this window knows nothing of it. When its
  // own turn comes the recording has left the store, and `joinUpload` throws `missing_file`, which
  // the flow shows as `gone`.
  mockTurn = phone.upload(recording)
  const { result } = renderHook(() => useUploadFlow(phone.store), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <BackendContextProvider backend={phone}>{children}</BackendContextProvider>
    ),
  })
  await act(() => result.current.upload(recording))
  expect(result.current.state).toEqual({ status: 'gone' })
  expect(phone.received).toEqual([TALK])
})

test('once nobody is signed in, what a lost window has left of a deleted account goes, and only that', async () => {
  const phone = phoneWithTake()
  await phone.record()
  await removeAllLocalRecordings(phone.store)
  expect(disk.contentOf(TAKE)).toBe(TALK)

  // From here on the take belongs to no running recorder, as when its window was lost; until then
  // the removal had to spare it.
  markTakeSettled(TAKE)
  // A file of its own, because the save moves its source and the take must stay for the cleanup to
  // find.
  const kept = `${TAKE}.m4a`
  disk.put(kept, TALK)
  await createFileRecordingStore('user_2').save({ ...phone.take(), sourceUri: kept })
  const signedOut = { isLoaded: true, isSignedIn: false } as SessionValue
  renderHook(useEmptyDeletedAccounts, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <SessionContext.Provider value={signedOut}>{children}</SessionContext.Provider>
    ),
  })
  await settled()
  expect(disk.addresses().filter((address) => !address.includes('/user_2/'))).toEqual([
    expect.stringMatching(/user_1\/closed$/),
  ])
  expect((await createFileRecordingStore('user_2').list()).recordings).toHaveLength(1)
})

test('left takes are recovered once in a run', async () => {
  const phone = phoneWithTake()
  const recover = jest.spyOn(phone.store, 'recoverRawTakes')
  await recoverTakesOnce(phone.store)
  await recoverTakesOnce(phone.store)
  expect(recover).toHaveBeenCalledTimes(1)
})

const KINDS = 'Orvo can import audio or video files: m4a, aac, mp3, wav, webm, mp4 or mov.'
// An accepted file is told as type and extension, a refused one by its reason. An unknown size
// passes, while 0 does not. `constructor` is a name that plain objects inherit, so a bare table
// lookup would find something for it. The last size is 500 * 1024 * 1024 plus one byte.
test.each([
  ['Talk.M4A', undefined, 1, 'audio/mp4 .m4a'],
  ['talk', 'audio/x-wav', null, 'audio/wav .wav'],
  ['talk', 'video/webm', 1, 'video/webm .m4a'],
  ['talk.mp3', 'AUDIO/MPEG; charset=binary', 1, 'audio/mpeg .mp3'],
  // Beside the sound lies a file of that name.
  ['talk.json', 'audio/mpeg', 1, 'audio/mpeg .mp3'],
  ['.m4a', 'constructor', 1, KINDS],
  ['notes.pdf', 'application/pdf', 1, KINDS],
  ['talk.m4a', 'audio/mp4', 0, 'This file is empty.'],
  [
    'talk.m4a',
    'audio/mp4',
    524_288_001,
    'This file is over 500 MB. Trim it or export the audio only, then try again.',
  ],
])('%s of type %s with %s bytes: %s', (name, mimeType, size, expected) => {
  const check = checkImportedFile({ name, mimeType, size })
  expect(check.ok ? `${check.contentType} ${check.extension}` : check.reason).toBe(expected)
})

test('sizes are told in round figures', () => {
  const sizes = [1, 1023, 1024 * 1024, 3.44 * 1024 * 1024, 10 * 1024 * 1024]
  expect(sizes.map(formatBytes)).toEqual(['1 KB', '1 KB', '1.0 MB', '3.4 MB', '10 MB'])
})
