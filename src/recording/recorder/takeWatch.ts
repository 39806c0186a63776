import { AppState } from 'react-native'

import { captureException, captureMessage } from '@/foundations/reporting/reporting'
import type { Recorder } from '@/platform/sound/recorder.types'
import { onRecordingTick } from '@/platform/sound/recordingTicks'

import { limitNoticeFor, reachedMaxDuration, type LimitNotice } from './lengthLimit'
import { areLimitNoticesPlanned } from './limitNoticesAhead'
import type { LockScreenView } from './lockScreenView'
import {
  acknowledgePrompt,
  evaluateSilence,
  initialSilenceState,
  levelFromDbfs,
  METERING_INTERVAL_MS,
} from './metering'
import type { RecorderNotifier } from './notifier'
import {
  isLive,
  type InterruptionReason,
  type RecorderEvent,
  type RecorderState,
  type RecordingKind,
  type StopReason,
} from './recorderState'
import { warn } from './warn'

/** A recorder that cannot go on may only be changing over; after this long it has failed. */
export const UNEXPLAINED_STOP_GRACE_MS = 2000

export const isOnScreen = () => AppState.currentState === 'active'

/** Reads the recorder while a take is live, and acts on silence, interruptions and the length limit. */
export function createTakeWatch({
  mode,
  recorder,
  state,
  send,
  stop,
  notifier,
  lockScreen,
}: {
  mode: RecordingKind
  recorder: () => Recorder | undefined
  state: () => RecorderState
  send: (event: RecorderEvent) => void
  stop: (reason: StopReason) => void
  notifier: RecorderNotifier
  lockScreen: LockScreenView
}) {
  let recordedMs = 0
  let silence = initialSilenceState
  let stoodStillSince: number | undefined
  const noticesSent = new Set<LimitNotice>()

  function tick() {
    const now = state()
    const source = recorder()
    if (!source || !isLive(now)) return
    // After anything graver the take cannot go on, so there is nothing to look for.
    if (now.phase === 'interrupted' && now.reason !== 'system') return

    let reading
    try {
      reading = source.read()
    } catch (error) {
      warn('could not read the recorder status', error)
      captureException(error, 'recording.status')
      interrupt('recorder_error')
      return
    }
    if (now.phase === 'interrupted') {
      if (reading.isRecording) goOn()
      else lockScreen.update(recordedMs, true)
    } else if (reading.isRecording) {
      stoodStillSince = undefined
      measure(reading.recordedMs, reading.levelDbfs)
    } else {
      standStill(reading.canRecord)
    }
  }

  function standStill(canRecord: boolean) {
    if (canRecord) {
      stoodStillSince = undefined
      interrupt('system')
      return
    }
    stoodStillSince ??= Date.now()
    if (Date.now() - stoodStillSince < UNEXPLAINED_STOP_GRACE_MS) return
    console.warn('[recording] the recorder stopped without saying why')
    captureMessage('recording.stopped_unexplained', {}, 'error')
    interrupt('recorder_error')
  }

  function measure(atMs: number, dbfs: number | null) {
    recordedMs = Math.max(recordedMs, atMs)
    send({ type: 'tick', elapsedMs: atMs, ...(dbfs !== null && { level: levelFromDbfs(dbfs) }) })
    lockScreen.measured(atMs)
    if (reachedMaxDuration(atMs, mode)) {
      stop('max_duration')
      return
    }
    if (mode === 'debrief') return
    if (!areLimitNoticesPlanned()) tellOfLimit()
    listenForSilence(atMs, dbfs)
  }

  function listenForSilence(atMs: number, dbfs: number | null) {
    const next = evaluateSilence(silence, { atMs, dbfs })
    silence = next.state
    switch (next.action) {
      case 'prompt':
        send({ type: 'prompt_opened' })
        if (!isOnScreen()) void notifier.meetingOver()
        break
      case 'clear_prompt':
        send({ type: 'prompt_closed' })
        void notifier.clear()
        break
      case 'auto_stop':
        stop('silence')
    }
  }

  /** On screen the record screen tells of the limit itself. */
  function tellOfLimit() {
    const notice = limitNoticeFor(recordedMs, mode)
    if (!notice || isOnScreen() || noticesSent.has(notice)) return
    noticesSent.add(notice).add('ten_minutes')
    void notifier.limitNear(notice)
  }

  function interrupt(reason: InterruptionReason) {
    send({ type: 'interrupted', reason })
    lockScreen.update(recordedMs, true)
    if (!isOnScreen()) void notifier.recordingPaused()
  }

  function goOn() {
    send({ type: 'resumed' })
    lockScreen.update(recordedMs, false)
    void notifier.clear()
  }

  return {
    /** For a new take. */
    reset() {
      recordedMs = 0
      silence = initialSilenceState
      stoodStillSince = undefined
      noticesSent.clear()
    },
    begin(): () => void {
      const timer = setInterval(tick, METERING_INTERVAL_MS)
      const stopTicks = onRecordingTick(tick)
      return () => {
        clearInterval(timer)
        stopTicks()
      }
    },
    recordedMs: () => recordedMs,
    /** Reads once more how long the take is, also after the recorder has ended. */
    readLength(): number {
      try {
        recordedMs = Math.max(recordedMs, recorder()?.read().recordedMs ?? 0)
      } catch (error) {
        warn('could not read the final duration; using the last known one', error)
      }
      return recordedMs
    },
    keepRecording() {
      silence = acknowledgePrompt(silence, recordedMs)
      send({ type: 'prompt_closed' })
      void notifier.clear()
    },
    tellOfLimit,
    interrupt,
    goOn,
  }
}
