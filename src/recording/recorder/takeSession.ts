import { AppState, type AppStateStatus } from 'react-native'

import { createStore } from '@/foundations/createStore'
import { describeError } from '@/foundations/errors/errorTexts'
import { captureException, captureMessage } from '@/foundations/reporting/reporting'
import { onForeground } from '@/platform/onForeground'
import { microphone } from '@/platform/sound/audioMode'
import type { RecorderReport } from '@/platform/sound/recorder.types'
import { openAppSettings } from '@/ui/handoff/openAppSettings'
import type { LiveActivity } from '@/widgets/liveActivity.types'

import { buildMeetingDraft, captureFor, type MeetingDetails } from '../kit/meetingDraft'
import { describeFsError, LocalRecordingError, startFailureOf } from '../store/recordingErrors'
import type { LocalRecording, RecordingStore, RecordingToSave } from '../store/recordingStore'
import {
  backgroundRecordingNeedsNotificationPermission,
  ensureMicPermission,
  holdPlaybackForRecording,
  RECORDING_CONTENT_TYPE,
  RECORDING_EXTENSION,
} from './audioSession'
import { createDeviceHold } from './deviceHold'
import { maxDurationMsFor, reasonForNativeFinish, takeDurationSec } from './lengthLimit'
import { planLimitNotices, withdrawLimitNotices } from './limitNoticesAhead'
import { createLockScreenView } from './lockScreenView'
import type { RecorderNotifier } from './notifier'
import { sessionOpened } from './openSessions'
import { dropUnused, noteForRecovery, readyTake, type TakeInHand } from './readyTake'
import {
  idleState,
  isLive,
  recorderReducer,
  requestingPermissionState,
  type RecorderEvent,
  type RecorderState,
  type RecordingKind,
  type StopReason,
} from './recorderState'
import { createTakeWatch, isOnScreen } from './takeWatch'
import { warn } from './warn'

/** The answer to "notifications are off, so Orvo cannot record with the screen off". */
export type BackgroundChoice = 'open_settings' | 'record_anyway' | 'cancel'

/** What the session needs of the screen that shows it. */
export type SessionScreen = {
  onBackgroundRefused?: (() => Promise<BackgroundChoice>) | undefined
  upload: (recording: LocalRecording) => Promise<void>
  resetUpload: () => void
  /** Deletes a saved recording, and the meeting that its upload has made. */
  deleteSaved: (recordingId: string) => Promise<unknown>
}

export type TakeView = {
  recorder: RecorderState
  details: MeetingDetails
  /** This take is recorded only while Orvo is on screen. */
  foregroundOnly: boolean
}

/**
 * One take on one screen, from asking for the microphone until the recording is in the store. Whatever
 * ends it, its sound stays on the device unless the person throws it away.
 */
export function createTakeSession({
  mode,
  autoStart,
  initialDetails,
  store,
  notifier,
  liveActivity,
}: {
  mode: RecordingKind
  autoStart: boolean
  initialDetails: MeetingDetails
  store: RecordingStore
  notifier: RecorderNotifier
  liveActivity: LiveActivity
}) {
  const view = createStore<TakeView>({
    recorder: autoStart ? requestingPermissionState : idleState,
    details: initialDetails,
    foregroundOnly: false,
  })
  const state = () => view.get().recorder
  const device = createDeviceHold()
  const lockScreen = createLockScreenView(liveActivity, mode)

  let screen: SessionScreen | undefined
  let isOpen = false
  /** Raised when a start begins, when its screen goes and by a discard: an older start then ends. */
  let attempt = 0
  let take: TakeInHand | undefined
  /** The first that ends the take wins: all later reports and stops find this set. */
  let isEnding = false
  let isDiscarded = false
  let savedId: string | undefined
  /** The person went to the settings for notifications; the take starts when they come back. */
  let settingsTrip: 'armed' | 'away' | undefined

  const watch = createTakeWatch({
    mode,
    recorder: () => take?.recorder,
    state,
    send,
    stop: (reason) => void stop(reason),
    notifier,
    lockScreen,
  })

  let stopWatching = () => {}
  function startWatching() {
    const endTicks = watch.begin()
    const endPresses = lockScreen.onStopPressed(
      () => void stop(state().phase === 'interrupted' ? 'after_interruption' : 'user'),
    )
    stopWatching = () => {
      endTicks()
      endPresses()
    }
  }

  function send(event: RecorderEvent) {
    const before = state()
    const recorder = recorderReducer(before, event)
    if (recorder === before) return
    view.set({ ...view.get(), recorder })
    if (!isLive(recorder)) stopWatching()
    else if (!isLive(before)) startWatching()
  }

  // Starting

  async function begin({ mayAskChoice }: { mayAskChoice: boolean }) {
    attempt += 1
    const mine = attempt
    const isOver = () => mine !== attempt

    if (!(await hasMicrophone(isOver))) return
    const needsNotifications = backgroundRecordingNeedsNotificationPermission()
    const background = !needsNotifications || (await notifier.prepare())
    if (isOver()) return
    if (!background) {
      const choice = mayAskChoice
        ? await (screen?.onBackgroundRefused?.() ?? 'record_anyway')
        : 'cancel'
      if (isOver()) return
      if (choice !== 'record_anyway') return cancelStart(choice, isOver)
    }
    view.set({ ...view.get(), foregroundOnly: !background })

    let ready: TakeInHand | undefined
    try {
      if (!background) await device.takeScreen()
      if (!isOver()) await device.takeAudio({ background })
      if (!isOver()) {
        ready = await readyTake((report) => {
          if (take && take === ready && !isEnding) heard(report)
        })
      }
      if (!ready || isOver()) {
        if (ready) await dropUnused(store, ready)
        return await device.release()
      }
      take = ready
      isEnding = false
      watch.reset()
      record()
    } catch (error) {
      take = undefined
      if (ready) await dropUnused(store, ready)
      await device.release()
      if (!isOver()) startFailed(error)
      return
    }

    const startedAt = new Date().toISOString()
    send({ type: 'started', startedAt })
    void noteForRecovery(store, ready, { mode, startedAt, details: view.get().details })
    lockScreen.start(startedAt)
    // Recording does not depend on it here, but the notices of this take do.
    if (!needsNotifications) void notifier.prepare()
  }

  async function hasMicrophone(isOver: () => boolean): Promise<boolean> {
    try {
      const permission = await ensureMicPermission()
      if (isOver()) return false
      const isGranted = permission.status === 'granted'
      send(
        isGranted
          ? { type: 'permission_granted' }
          : { type: 'permission_denied', canAskAgain: permission.canAskAgain },
      )
      return isGranted
    } catch (error) {
      if (isOver()) return false
      warn('microphone permission check failed', error)
      send({ type: 'start_failed', error })
      return false
    }
  }

  async function cancelStart(choice: BackgroundChoice, isOver: () => boolean) {
    send({ type: 'start_cancelled' })
    if (choice !== 'open_settings') return
    const isOpened = await openAppSettings('notifications')
    if (isOpened && !isOver()) settingsTrip = isOnScreen() ? 'armed' : 'away'
  }

  function startFailed(error: unknown) {
    const { step, osStatus } = startFailureOf(error)
    captureException(error, 'recording.start', {
      tags: {
        reason: step,
        appState: AppState.currentState,
        ...(osStatus !== undefined && { osStatus }),
      },
    })
    warn('could not start recording', error)
    send({ type: 'start_failed', error })
  }

  /**
   * The ticks end a take at its limit. With another app in front they may stand still, so a take that
   * goes on there is limited by the recorder as well. The recorder counts pauses too; a take that is
   * paused whenever the app goes away therefore does without.
   */
  function record() {
    const { foregroundOnly } = view.get()
    take?.recorder.record(foregroundOnly ? undefined : maxDurationMsFor(mode) - watch.recordedMs())
  }

  // While recording

  function heard(report: RecorderReport) {
    withdrawLimitNotices()
    if (report.type === 'media_reset') {
      console.warn('[recording] iOS media services were reset during a recording')
      captureMessage('recording.media_reset')
      watch.interrupt('media_reset')
    } else if (report.type === 'failed') {
      console.warn(`[recording] recorder error: ${report.detail ?? 'no detail from the recorder'}`)
      captureMessage('recording.recorder_error', {}, 'error')
      watch.interrupt('recorder_error')
    } else {
      const isInterrupted = state().phase === 'interrupted'
      void stop(reasonForNativeFinish(watch.readLength(), mode, isInterrupted))
    }
  }

  function appStateChanged(next: AppStateStatus) {
    const now = state()
    if (next === 'active') {
      withdrawLimitNotices()
      void notifier.clear()
      if (settingsTrip === 'away') {
        settingsTrip = undefined
        if (now.phase !== 'idle') return
        send({ type: 'permission_requested' })
        void begin({ mayAskChoice: false })
      } else if (now.phase === 'permission_denied') {
        void lookAgain()
      } else if (isLive(now)) {
        lockScreen.startAgain(now.startedAt, watch.recordedMs(), now.phase === 'interrupted')
      }
      return
    }
    if (settingsTrip === 'armed') settingsTrip = 'away'
    if (next !== 'background') return
    if (now.phase === 'recording') {
      if (now.promptOpen) void notifier.meetingOver()
      watch.tellOfLimit()
      if (mode === 'meeting' && !view.get().foregroundOnly) planLimitNotices(watch.recordedMs())
    }
    if (now.phase === 'interrupted') void notifier.recordingPaused()
    if (now.phase === 'save_failed') void notifier.saveFailed()
  }

  /** Android keeps the app open while its user allows the microphone in the settings. */
  async function lookAgain() {
    const isAllowed = await microphone.permission().then(
      ({ granted }) => granted,
      (error: unknown) => warn('microphone permission check failed', error),
    )
    if (!isAllowed || state().phase !== 'permission_denied') return
    send({ type: 'permission_requested' })
    send({ type: 'start_cancelled' })
  }

  // Ending

  async function stop(reason: StopReason) {
    const live = state()
    if (isEnding || !isLive(live)) return
    isEnding = true
    const elapsedMs = Math.max(live.elapsedMs, watch.readLength())
    send({ type: 'stop_requested', reason, elapsedMs })
    const isSaved = await finish(elapsedMs, live.startedAt)
    if (isSaved && reason === 'max_duration' && mode === 'meeting' && !isOnScreen()) {
      void notifier.stoppedAtLimit()
      clearOnReturn(notifier)
    }
  }

  /** Answers whether the take is in the store now. */
  async function finish(elapsedMs: number, startedAt: string): Promise<boolean> {
    const ending = take
    if (!ending) return false
    const failure = await ending.recorder.stop().then(
      () => null,
      (error: unknown) => ({ error }),
    )
    if (failure) warn('recorder.stop failed', failure.error)
    await tearDown()
    if (isDiscarded) return false
    if (failure) return saveFailed(failure.error)

    send({ type: 'stopped' })
    let recording: LocalRecording
    try {
      recording = await store.save(saveInput(ending.file, elapsedMs, startedAt))
    } catch (error) {
      if (isDiscarded) {
        warn('the save stopped after the take was discarded', error)
        return false
      }
      warn('could not save the recording on this phone', error)
      return saveFailed(error)
    }
    take = undefined
    ending.letGo()
    if (isDiscarded) {
      await removeDiscarded(recording.id)
      return false
    }
    savedId = recording.id
    if (view.get().details.personId !== recording.meeting.personId) void notePerson(savedId)
    send({ type: 'saved', recording })
    void screen?.upload(recording)
    return true
  }

  function saveFailed(error: unknown): false {
    captureException(error, 'recording.save')
    send({ type: 'save_failed', error })
    if (!isOnScreen()) void notifier.saveFailed()
    // Without the screen nobody can try again, so the next launch may.
    if (!isOpen) take?.letGo()
    return false
  }

  /** For who was chosen after the details went to the store. */
  const notePerson = (id: string) => {
    const { personId, personName } = view.get().details
    return store
      .setPerson(id, personId, personName)
      .catch((error: unknown) => warn('could not note who the recording is with', error))
  }

  const removeDiscarded = (id: string) =>
    store
      .remove(id)
      .catch((error: unknown) =>
        warn(`could not delete recording ${id}, discarded while it was being saved`, error),
      )

  function saveInput(file: string, elapsedMs: number, startedAt: string): RecordingToSave {
    const { details } = view.get()
    return {
      sourceUri: file,
      transfer: 'move',
      contentType: RECORDING_CONTENT_TYPE,
      extension: RECORDING_EXTENSION,
      durationSec: takeDurationSec(elapsedMs, mode),
      meeting: buildMeetingDraft(details, captureFor(mode), startedAt),
      personName: details.personName,
    }
  }

  async function tearDown() {
    lockScreen.end()
    withdrawLimitNotices()
    void notifier.clear()
    await device.release()
  }

  async function discard() {
    isDiscarded = true
    isEnding = true
    attempt += 1
    stopWatching()
    const thrownAway = take
    take = undefined
    await thrownAway?.recorder.stop().catch((error: unknown) => {
      warn('recorder.stop failed while discarding', error)
      thrownAway.recorder.release()
    })
    await tearDown()

    const failures: unknown[] = []
    if (thrownAway) {
      await store.discardRaw(thrownAway.file).catch((error: unknown) => {
        warn('could not delete the discarded recording file', error)
        failures.push(error)
      })
      thrownAway.letGo()
    }
    if (savedId !== undefined) {
      const id = savedId
      savedId = undefined
      await screen?.deleteSaved(id).catch((error: unknown) => {
        warn(`could not delete discarded recording ${id}`, error)
        failures.push(error)
      })
    }
    screen?.resetUpload()
    send({ type: 'discarded' })
    if (failures.length === 0) return
    throw new LocalRecordingError(
      'io',
      `Could not delete all of the discarded recording: ${describeError(failures[0])}`,
      failures[0],
    )
  }

  /** The screen has gone in the middle of a take, which now waits among the recordings to upload. */
  async function keepWithoutScreen(live: TakeInHand, startedAt: string) {
    isEnding = true
    const input = saveInput(live.file, watch.readLength(), startedAt)
    try {
      await live.recorder.stop().finally(tearDown)
      const { id } = await store.save(input)
      console.warn(
        `[recording] screen closed during a recording; kept it as ${id}, waiting in Import`,
      )
    } catch (error) {
      captureException(error, 'recording.orphan_save')
      console.warn(
        `[recording] screen closed during a recording; the take stays on this phone until the next launch recovers it: ${describeFsError(error)}`,
      )
    }
    live.letGo()
  }

  /** Call it when the screen appears; gives back what to call when it goes. */
  function open(): () => void {
    isOpen = true
    const releasePlayback = holdPlaybackForRecording()
    const closed = sessionOpened({ discard })
    const appStates = AppState.addEventListener('change', appStateChanged)
    if (state().phase === 'requesting_permission') void begin({ mayAskChoice: true })
    return () => {
      isOpen = false
      attempt += 1
      releasePlayback()
      closed()
      appStates.remove()
      stopWatching()
      const last = state()
      if (last.phase === 'starting') {
        // Should the same screen come back, it begins again.
        send({ type: 'start_cancelled' })
        send({ type: 'permission_requested' })
      } else if (isLive(last) && take && !isEnding) {
        void keepWithoutScreen(take, last.startedAt)
      } else if (last.phase === 'save_failed') {
        take?.letGo()
      }
    }
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    open,
    /** Call it whenever the screen's own functions have changed. */
    connect(next: SessionScreen) {
      screen = next
    },
    setDetails(patch: Partial<MeetingDetails>) {
      const details = { ...view.get().details, ...patch }
      view.set({ ...view.get(), details })
      if (savedId !== undefined && 'personId' in patch) void notePerson(savedId)
    },
    start() {
      if (!['idle', 'permission_denied', 'start_failed'].includes(state().phase)) return
      settingsTrip = undefined
      send({ type: 'permission_requested' })
      void begin({ mayAskChoice: true })
    },
    stop: (reason: StopReason) => void stop(reason),
    resume() {
      const now = state()
      if (isEnding || now.phase !== 'interrupted' || now.reason !== 'system') return
      try {
        record()
        watch.goOn()
      } catch (error) {
        warn('could not resume recording', error)
        captureException(error, 'recording.resume')
        send({ type: 'resume_failed', error })
      }
    },
    keepRecording: watch.keepRecording,
    retrySave() {
      const failed = state()
      if (failed.phase !== 'save_failed') return
      send({ type: 'save_retry' })
      void finish(failed.elapsedMs, failed.startedAt)
    },
    discard,
  }
}

/** The notice outlives the screen that caused it, and goes when the person is back. */
function clearOnReturn(notifier: RecorderNotifier) {
  const stopListening = onForeground(() => {
    stopListening()
    void notifier.clear()
  })
}
