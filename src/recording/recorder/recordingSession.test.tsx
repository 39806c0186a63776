/*
 * Runs the recording session as a screen would, from the permission to the sent meeting, against a
 * phone, a disk and a backend that live in memory. `openRecorder` mounts the hook and returns
 * functions to press, look and close; `pass`, `sleep`, `ticksPass` and `goTo` move time and the
 * app's state. The phone, the disk and the set of active takes are shared by the tests, so they
 * are reset before each one. Time is fake throughout: hours go by at once, and work that waits on
 * a timer needs a `pass` before its result can be seen.
 */
import { act, renderHook } from '@testing-library/react-native'
import { StrictMode, type ReactNode } from 'react'
import { AppState, Platform, type AppStateStatus } from 'react-native'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import { BackendContextProvider } from '@/foundations/api/backendContext'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { disk } from '@/platform/testing/filesInMemory'
import { phone, resetPhone, SAID, shownNotices } from '@/platform/testing/phoneInMemory'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { liveActivity } from '@/widgets/liveActivity'

import { emptyMeetingDetails } from '../kit/meetingDraft'
import { activeTakes, markTakeSettled } from '../store/activeTakes'
import { createFileRecordingStore } from '../store/recordingStore'
import { recordingHoldsPlayback } from './audioSession'
import { createSystemNotifier } from './notifier'
import { createTakeSession } from './takeSession'
import {
  useRecordingSession,
  type RecordingSession,
  type RecordingSessionOptions,
} from './useRecordingSession'

/**
 * Jest lifts `jest.mock` above the imports and lets its factory refer to outer variables only if
 * their names begin with "mock". The set is touched when somebody subscribes, by which time it
 * exists.
 */
const mockTicks = new Set<() => void>()
jest.mock('@/platform/sound/recordingTicks', () => ({
  onRecordingTick(ticked: () => void) {
    mockTicks.add(ticked)
    return () => mockTicks.delete(ticked)
  },
}))
jest.mock('@/platform/links/links', () => ({ openAppSettings: async () => {} }))

const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE

const appListeners = new Set<(state: AppStateStatus) => void>()

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  // Keeps the listeners in reach of `goTo`, which plays the part of the system. The handle must
  // really remove its listener, or a closed screen would go on hearing of changes.
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
    appListeners.add(listener)
    return { remove: () => appListeners.delete(listener) } as never
  })
  AppState.currentState = 'active'
  resetPhone()
  disk.clear()
  // The active takes outlive a test, as they belong to the module. One left over would break the
  // later checks that count them.
  activeTakes().forEach(markTakeSettled)
})
afterEach(() => {
  // Also puts back `Platform.OS` and `Platform.Version`, which the Android tests replace.
  jest.restoreAllMocks()
  jest.useRealTimers()
})

/** Lets time pass with everything that runs in it. */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
/** As `pass` for an app whose timers stand still: only the clock has moved. */
const sleep = (ms: number) => jest.setSystemTime(Date.now() + ms)

/** As `sleep` on Android, where a recorder still hears that time goes by. */
const ticksPass = async (seconds: number) => {
  // The clock moves first and then the listeners run, second by second, so that they read the new
  // time. No timer fires here, unlike in `pass`.
  for (let left = seconds; left > 0; left--) {
    sleep(SECOND)
    await act(async () => mockTicks.forEach((ticked) => ticked()))
  }
}

const goTo = (state: AppStateStatus) =>
  act(async () => {
    // The state is set before anyone is told, so a listener that reads `AppState.currentState`
    // agrees with what it was handed. The loop runs over a copy because listeners may come and go
    // while they are called.
    AppState.currentState = state
    for (const listener of [...appListeners]) listener(state)
  })

function openRecorder(options: Partial<RecordingSessionOptions> = {}) {
  // The backend reads the same fake clock, so what it creates carries times that can be compared
  // with `begun`.
  const backend = sampleBackend({ now: () => Date.now() })
  const store = createFileRecordingStore('user_1')
  const provided = { api: backend.api, viewer: new ViewerReadiness('ready') }
  const wrapper = ({ children }: { children: ReactNode }) => (
    // In development React opens every screen twice.
    <StrictMode>
      <SessionContext.Provider value={{ userId: 'user_1' } as SessionValue}>
        <BackendContextProvider backend={provided}>{children}</BackendContextProvider>
      </SessionContext.Provider>
    </StrictMode>
  )
  const { result, unmount } = renderHook(
    () =>
      useRecordingSession({
        mode: 'meeting',
        autoStart: true,
        initialDetails: emptyMeetingDetails,
        store,
        notifier,
        ...options,
      }),
    { wrapper },
  )
  // Meetings created before this moment are filtered out below. Both sides are ISO texts in UTC,
  // whose alphabetical order is their order in time.
  const begun = new Date().toISOString()
  return {
    ...backend,
    store,
    close: unmount,
    // These are functions because every render replaces `result.current`; a value taken once would
    // show an old state.
    session: () => result.current,
    phase: () => result.current.status.phase,
    press: (does: (session: RecordingSession) => unknown) =>
      act(async () => void (await does(result.current))),
    madeMeetings: async () =>
      (await backend.api.listMeetings({})).items.filter(({ createdAt }) => createdAt >= begun),
  }
}
/**
 * Stands below `openRecorder`, which works because the name is read when a test calls the
 * function, after the whole module has run.
 */
const notifier = createSystemNotifier()

const fillDisk = (isFull: boolean): void => {
  disk.isFull = isFull
}

/**
 * The phone counts as released when sound is back to playback, the screen may go dark and no
 * recorder is running. Tests call this after a normal end as well as after a failed or abandoned
 * start.
 */
const expectPhoneLetGo = () => {
  expect(phone.audio).toBe('playback')
  expect(phone.isScreenKeptOn).toBe(false)
  expect(phone.recorders.filter(({ phase }) => phase === 'recording')).toEqual([])
}

test('a conversation is recorded, saved with what the screen knows of it, and sent', async () => {
  const recorder = openRecorder()
  expect(recorder.phase()).toBe('requesting_permission')
  await pass(90 * SECOND)
  expect(recorder.session().status).toMatchObject({ phase: 'recording', elapsedMs: 90 * SECOND })
  expect(recordingHoldsPlayback()).toBe(true)
  expect(phone.audio).toBe('recording in background')

  await recorder.press(({ setDetails }) =>
    setDetails({ personId: 'per_lena', context: ' Fair ', consentConfirmed: true }),
  )
  // Two presses in one go must lead to one stop: the check below finds a single meeting.
  await recorder.press(({ stop }) => (stop(), stop()))
  await pass(SECOND)

  expect(recorder.session().status).toMatchObject({ phase: 'done', stopReason: 'user' })
  const meetings = await recorder.madeMeetings()
  expect(meetings).toMatchObject([{ source: 'in_person' }])
  expect(await recorder.api.getMeeting(meetings[0]!.id)).toMatchObject({
    meeting: { context: 'Fair', consentRecorded: true, people: [{ id: 'per_lena' }] },
    recordings: [{ durationSeconds: 90 }],
  })
  // Once the meeting has arrived, the local sound is gone from the disk.
  expect(disk.addresses()).toEqual([])
  expectPhoneLetGo()
  recorder.close()
  // Playback stays held while the screen is open, even after the take is done, and is given free
  // when it closes.
  expect(recordingHoldsPlayback()).toBe(false)
})

describe('silence', () => {
  test('first asks, then stops; speech and "keep recording" begin both waits again', async () => {
    const recorder = openRecorder()
    const isAsked = () => recorder.session().status
    await pass(SECOND)
    await goTo('background')
    phone.levelDbfs = -50
    // The question comes after three minutes of silence; the extra second leaves room for the
    // reading that completes them.
    await pass(3 * MINUTE + SECOND)
    expect(isAsked()).toMatchObject({ promptOpen: true })
    expect(shownNotices()).toEqual(['Meeting over?'])

    phone.levelDbfs = -45
    await pass(SECOND)
    expect(isAsked()).toMatchObject({ promptOpen: false })
    expect(shownNotices()).toEqual([])

    phone.levelDbfs = -50
    // The question opens again after three of these four minutes, and `keepRecording` answers it.
    // Silence then counts from the press: still closed after 2:59, open after 3:01.
    await pass(4 * MINUTE)
    await recorder.press(({ keepRecording }) => keepRecording())
    await pass(3 * MINUTE - SECOND)
    expect(isAsked()).toMatchObject({ promptOpen: false })
    await pass(2 * SECOND)
    expect(isAsked()).toMatchObject({ promptOpen: true })
    // With the 3:01 before, this makes 10:01 of silence since the press, just past the ten minutes
    // after which the take stops.
    await pass(7 * MINUTE)
    expect(recorder.session().status).toMatchObject({ phase: 'done', stopReason: 'silence' })
  })

  test('a debrief is never asked, and ends after a minute', async () => {
    // No reading at all is the hardest case for a debrief: it must neither ask nor stop early, and
    // still end between 59 and 61 s.
    phone.levelDbfs = null
    const recorder = openRecorder({ mode: 'debrief' })
    await pass(59 * SECOND)
    expect(recorder.phase()).toBe('recording')
    await pass(2 * SECOND)
    expect(recorder.session().status).toMatchObject({ phase: 'done', stopReason: 'max_duration' })
    expect(await recorder.madeMeetings()).toMatchObject([{ source: 'debrief' }])
  })
})

describe('the length limit', () => {
  test('is announced once while the app is away, and the notice of the stop goes on return', async () => {
    const recorder = openRecorder()
    await pass(SECOND)
    // Leaves 4:58 of the six hours after the next second. That is inside the ten-minute notice,
    // but with the app in front no notification is due until it goes to the background.
    sleep(6 * HOUR - 5 * MINUTE)
    await pass(SECOND)
    expect(shownNotices()).toEqual([])
    await goTo('background')
    expect(shownNotices()).toEqual(['10 minutes of recording left'])
    // Now 58 s are left, so the one-minute notice has taken the place of the earlier one. The
    // minute after that carries the take over the limit.
    await pass(4 * MINUTE)
    expect(shownNotices()).toEqual(['1 minute of recording left'])
    await pass(MINUTE)
    expect(recorder.session().status).toMatchObject({ phase: 'done', stopReason: 'max_duration' })
    expect(shownNotices()).toEqual(['Recording stopped at the limit'])
    // The screen closes before the app returns, so clearing the notice cannot depend on the screen
    // still being there.
    recorder.close()
    await goTo('active')
    expect(shownNotices()).toEqual([])
  })

  test('is announced by Android itself, which stops the app’s timers while it is away', async () => {
    jest.replaceProperty(Platform, 'OS', 'android')
    openRecorder()
    await pass(HOUR)
    // One hour is recorded, five are left. The planned times are compared with this moment: 4:50 h
    // for the first notice and 4:59 h for the second.
    const left = Date.now()
    await goTo('background')
    expect([...phone.planned.values()].map(({ title, at }) => [title, +at - left])).toEqual([
      ['10 minutes of recording left', 5 * HOUR - 10 * MINUTE],
      ['1 minute of recording left', 5 * HOUR - MINUTE],
    ])
    await goTo('active')
    expect(phone.planned.size).toBe(0)
    await goTo('background')
    // The take ends while both notices are still planned. They have to be withdrawn, or they would
    // later announce the limit of a take that is over.
    await act(async () => phone.recorders[0]!.finishByItself())
    await pass(SECOND)
    expect(phone.planned.size).toBe(0)
  })

  test('and silence are noticed on Android with another app in front, each told of once', async () => {
    jest.replaceProperty(Platform, 'OS', 'android')
    const recorder = openRecorder()
    await pass(SECOND)
    // Leaves 13:59 until the limit, so that both waits run side by side. After 250 ticks the
    // silence is past three minutes and 9:49 are left, yet the question is the only notice shown.
    sleep(6 * HOUR - 14 * MINUTE)
    await goTo('background')
    phone.levelDbfs = -80
    await ticksPass(250)
    expect(shownNotices()).toEqual(['Meeting over?'])
    // Together 630 s of silence, past the ten minutes, with 209 s to go before the limit. That is
    // why the reason is "silence" and not "max_duration".
    await ticksPass(380)
    await pass(SECOND)
    expect(recorder.session().status).toMatchObject({ phase: 'done', stopReason: 'silence' })
    expect(shownNotices()).toEqual([])
    expect(mockTicks.size).toBe(0)
  })

  test('also holds when the phone lets the app sleep, and the length is still right', async () => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    await goTo('background')
    // Only the clock moves, so the app hears nothing for seven hours. The length it then works out
    // must be cut to the limit, 21,600 s, not taken from the clock.
    sleep(7 * HOUR)
    await act(async () => phone.recorders[0]!.finishByItself())
    await pass(SECOND)
    expect(recorder.session().status).toMatchObject({ phase: 'done', stopReason: 'max_duration' })
    const [meeting] = await recorder.madeMeetings()
    expect((await recorder.api.getMeeting(meeting!.id)).recordings).toMatchObject([
      { durationSeconds: 21_600 },
    ])
  })
})

describe('interruptions', () => {
  test('a call pauses the take, which goes on by itself or by a press', async () => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    await goTo('background')
    phone.isInCall = true
    await pass(MINUTE)
    // The minute of the call is not counted: the length stays at the 10 s recorded before it.
    expect(recorder.session().status).toMatchObject({
      phase: 'interrupted',
      reason: 'system',
      elapsedMs: 10 * SECOND,
    })
    expect(shownNotices()).toEqual(['Recording paused'])
    phone.isInCall = false
    await pass(SECOND)
    expect(recorder.phase()).toBe('recording')
    expect(shownNotices()).toEqual([])

    phone.isInCall = true
    await pass(SECOND)
    // Pressed while the call still lasts, so it fails. The take stays interrupted and keeps the
    // error, and the next press can succeed.
    await recorder.press(({ resume }) => resume())
    expect(recorder.session().status).toMatchObject({ resumeError: expect.any(Error) })
    phone.isInCall = false
    await recorder.press(({ resume }) => resume())
    expect(recorder.phase()).toBe('recording')
  })

  // The number is how long to wait until the trouble is noticed. An error is reported at once. A
  // recorder that merely changes its phase tells nobody, so the take must still count as recording
  // after 1.5 s and be interrupted 2.5 s later.
  test.each([
    ['an error', () => phone.recorders[0]!.report({ type: 'failed', detail: 'broken' }), 0],
    ['an unexplained end', () => void (phone.recorders[0]!.phase = 'broken'), 2.5 * SECOND],
  ])('after %s the take cannot go on, but is saved', async (_name, breakRecorder, afterMs) => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    await act(async () => breakRecorder())
    if (afterMs > 0) {
      await pass(1.5 * SECOND)
      expect(recorder.phase()).toBe('recording')
    }
    await pass(afterMs)
    expect(recorder.session().status).toMatchObject({ reason: 'recorder_error' })
    // Has no effect after a recorder error, since the reducer lets a take go on only after a
    // "system" interruption.
    await recorder.press(({ resume }) => resume())
    expect(recorder.phase()).toBe('interrupted')
    await recorder.press(({ saveAfterInterruption }) => saveAfterInterruption())
    await pass(SECOND)
    expect(recorder.session().status).toMatchObject({
      phase: 'done',
      stopReason: 'after_interruption',
    })
  })
})

describe('nothing that was said is lost', () => {
  // The two failures hit different steps, the stop and the write. One retry has to serve both,
  // which it can because it begins again with the stop.
  test.each([
    ['the disk is full', () => fillDisk(true), () => fillDisk(false)],
    [
      'the recorder does not stop',
      () => phone.failing.add('stop'),
      () => phone.failing.delete('stop'),
    ],
  ])('when %s, saving can be tried again', async (_name, breaks, mends) => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    await goTo('background')
    breaks()
    await recorder.press(({ stop }) => stop())
    await pass(SECOND)
    expect(recorder.phase()).toBe('save_failed')
    expect(shownNotices()).toEqual(['Recording not saved'])
    mends()
    await goTo('active')
    await recorder.press(({ retrySave }) => retrySave())
    await pass(SECOND)
    expect(recorder.phase()).toBe('done')
  })

  test('when the screen goes away in the middle, the take waits to be sent', async () => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    recorder.close()
    await pass(SECOND)
    const { recordings } = await recorder.store.list()
    // No stop was pressed, so the sound is kept but not sent: `meetingId` is still null. The take
    // is no longer active either, so it does not count as in use.
    expect(recordings).toMatchObject([{ durationSec: 10, progress: { meetingId: null } }])
    expect(disk.contentOf(recorder.store.uriOf(recordings[0]!))).toBe(SAID)
    expect(activeTakes().size).toBe(0)
    expectPhoneLetGo()
  })

  test('when the screen goes away during the save, the take is still sent, once', async () => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    // The stop is not awaited, so the screen closes while the save is under way. One meeting and
    // an empty disk show that the work went on without the screen and was not done twice.
    await recorder.press(({ stop }) => {
      stop()
      recorder.close()
    })
    await pass(SECOND)
    expect(await recorder.madeMeetings()).toHaveLength(1)
    expect(disk.addresses()).toEqual([])
  })

  test.each([
    ['while recording', false],
    ['after a save that failed and was given up', true],
  ])('when the app dies %s, the next launch finds the take', async (_moment, failsToSave) => {
    const recorder = openRecorder({
      initialDetails: { ...emptyMeetingDetails, calendarEventId: 'event_1' },
    })
    await pass(10 * SECOND)
    if (failsToSave) {
      disk.isFull = true
      await recorder.press(({ stop }) => stop())
      recorder.close()
      disk.isFull = false
      // This run of the app may recover it already.
      expect(activeTakes().size).toBe(0)
    } else {
      expect(activeTakes().size).toBe(1)
      // Plays the death of the app: a new process would begin with no active takes. Recovery is
      // handed this set, so it has to be empty for the take to be found.
      activeTakes().forEach(markTakeSettled)
    }
    const nextRun = createFileRecordingStore('user_1')
    await nextRun.recoverRawTakes(activeTakes())
    const { recordings } = await nextRun.list()
    // The calendar event was known only to the session that died, so it must have been put on the
    // disk with the sound.
    expect(recordings).toMatchObject([{ meeting: { calendarEventId: 'event_1' } }])
  })
})

describe('a start', () => {
  test('whose screen has gone leaves nothing behind, however far it had come', async () => {
    const store = createFileRecordingStore('user_1')
    let steps = 0
    // Closes the session one microtask later in each round, so that a start is cut off at every
    // await on its way. The round in which recording has begun is the last.
    for (; ; steps += 1) {
      const session = createTakeSession({
        mode: 'meeting',
        autoStart: true,
        initialDetails: emptyMeetingDetails,
        store,
        notifier,
        liveActivity,
      })
      const close = session.open()
      for (let step = 0; step < steps; step += 1) await Promise.resolve()
      const hasBegun = session.get().recorder.phase === 'recording'
      close()
      await pass(SECOND)
      expectPhoneLetGo()
      expect(activeTakes().size).toBe(0)
      // Leaves before the check for an empty disk, because a take that has begun is kept. That one
      // is the single recording expected at the end.
      if (hasBegun) break
      expect(disk.addresses()).toEqual([])
    }
    // Guards the loop itself: if the start were over at once, hardly any moment of it would have
    // been tried.
    expect(steps).toBeGreaterThan(5)
    expect((await store.list()).recordings).toHaveLength(1)
  })

  // Wherever the start breaks, what the earlier steps took must be given back: the file, the
  // active take, the audio mode. A second start then works from "start_failed".
  test.each(['prepare', 'record', 'audioMode'] as const)(
    'that fails at "%s" can be tried again',
    async (step) => {
      phone.failing.add(step)
      const recorder = openRecorder()
      await pass(SECOND)
      expect(recorder.phase()).toBe('start_failed')
      expect(disk.addresses()).toEqual([])
      expect(activeTakes().size).toBe(0)
      expectPhoneLetGo()
      phone.failing.clear()
      await recorder.press(({ start }) => start())
      expect(recorder.phase()).toBe('recording')
    },
  )

  test('without the microphone asks again only where the phone would', async () => {
    phone.microphone = { granted: false, canAskAgain: true }
    phone.answer = false
    const recorder = openRecorder({ autoStart: false })
    expect(recorder.phase()).toBe('idle')
    await recorder.press(({ start }) => start())
    // The phone could ask before the press, and the refusal used that up. The status must show the
    // permission as it is after the answer, not as it was before.
    expect(recorder.session().status).toEqual({ phase: 'permission_denied', canAskAgain: false })
    phone.microphone = { granted: true, canAskAgain: true }
    await recorder.press(({ start }) => start())
    expect(recorder.phase()).toBe('recording')
  })

  // The microphone being on brings the screen back to "idle", not to recording: the person still
  // has to press.
  test.each([
    [true, 'idle'],
    [false, 'permission_denied'],
  ])('waits to be started after a trip to the settings if it is on: %s', async (isOn, phase) => {
    phone.microphone = { granted: false, canAskAgain: false }
    const recorder = openRecorder()
    await pass(SECOND)
    expect(recorder.phase()).toBe('permission_denied')
    await goTo('background')
    // The system would still ask, and be answered with yes.
    phone.microphone = { granted: isOn, canAskAgain: true }
    // If the app asked on its return, the answer would be yes and the case with the microphone off
    // would not end in "permission_denied". So this proves that it looks without asking.
    phone.answer = true
    await goTo('active')
    await pass(SECOND)
    expect(recorder.phase()).toBe(phase)
  })
})

describe('Android without notifications', () => {
  beforeEach(() => {
    jest.replaceProperty(Platform, 'OS', 'android')
    // `Version` is the API level on Android; from 33 on, notifications need a permission granted
    // at run time.
    jest.spyOn(Platform, 'Version', 'get').mockReturnValue(33 as never)
    phone.notifications = { granted: false, canAskAgain: false }
  })

  test('records in the foreground with the screen on, if the person wants that', async () => {
    const recorder = openRecorder({ onBackgroundRefused: async () => 'record_anyway' })
    await pass(SECOND)
    expect(recorder.session()).toMatchObject({ foregroundOnly: true })
    // Without the notification the sound is not held in the background, so the screen is kept on
    // to stop the phone from sleeping in the middle of a take.
    expect(phone).toMatchObject({ audio: 'recording', isScreenKeptOn: true })
    await recorder.press(({ stop }) => stop())
    await pass(SECOND)
    expectPhoneLetGo()
  })

  test('does not start when the screen cannot be kept on', async () => {
    phone.failing.add('keepScreenOn')
    // No `onBackgroundRefused` is given here, and the start still gets as far as the screen lock.
    // Its failure ends the start, with an error whose name tells it from other failures.
    const recorder = openRecorder()
    await pass(SECOND)
    expect(recorder.session().status).toMatchObject({ error: { name: 'ScreenLockError' } })
  })

  test.each([
    [true, 'recording'],
    [false, 'idle'],
  ])('starts by itself after a trip to the settings if they are on: %s', async (isOn, phase) => {
    // Counting the calls shows that a return without the permission goes back to "idle" quietly
    // and does not ask a second time.
    const ask = jest.fn(async () => 'open_settings' as const)
    const recorder = openRecorder({ onBackgroundRefused: ask })
    await pass(SECOND)
    expect(recorder.phase()).toBe('idle')
    await goTo('background')
    phone.notifications = { granted: isOn, canAskAgain: false }
    await goTo('active')
    expect(recorder.phase()).toBe(phase)
    expect(ask).toHaveBeenCalledTimes(1)
  })
})

describe('throwing a take away', () => {
  // The number is how many microtasks run between the stop and the discard; 0 means no stop at
  // all. Larger numbers let the save and the upload get further before the take is thrown away.
  test.each([
    ['while it is recorded', 0],
    ['while it is stopped', 1],
    ['while it is saved', 6],
    ['while it is sent', 60],
    ['when its recap is on the way', 2000],
  ])('%s leaves nothing of it', async (_moment, steps) => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    await act(async () => {
      if (steps > 0) recorder.session().stop()
      for (let step = 0; step < steps; step += 1) await Promise.resolve()
    })
    await recorder.press(({ discard }) => discard())
    await pass(SECOND)
    expect(recorder.phase()).toBe('discarded')
    expect(disk.addresses()).toEqual([])
    // In the later cases a meeting may already exist on the backend, so the discard has to remove
    // that as well as the local files.
    expect(await recorder.madeMeetings()).toEqual([])
    expect(activeTakes().size).toBe(0)
    expectPhoneLetGo()
  })

  test('says so when something of it was left', async () => {
    const recorder = openRecorder()
    await pass(10 * SECOND)
    disk.breakAt(0, 'fails')
    let failure: unknown
    await recorder.press(async ({ discard }) => {
      // Caught inside the press so that the rejection can be looked at. The phase still becomes
      // "discarded": the error tells of leftovers and does not bring the take back.
      await discard().catch((error: unknown) => (failure = error))
    })
    expect(failure).toMatchObject({ name: 'LocalRecordingError', code: 'io' })
    expect(recorder.phase()).toBe('discarded')
  })
})
