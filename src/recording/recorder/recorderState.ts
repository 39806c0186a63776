/*
 * Holds the rules for which phase a take may go to next. `recorderReducer` answers an event with
 * the next state and passes what concerns a running take on to `liveReducer`; the usual way is
 * permission, starting, recording, stopping, saving, saved. Once a take is saved its state stands
 * still unless it is discarded, and `deriveStatus` lays the progress of the upload over it for the
 * screens. The functions are pure and keep nothing between calls, so the caller has to hold on to
 * the state it gets back.
 */
import type { MeetingStatus } from '@/foundations/api/meetingRecords'

import type { LocalRecording } from '../store/recordingStore'
import type { UploadFlowState } from '../upload/uploadFlow'
import type { UploadStep } from '../upload/uploadRules'
import { pushLevel } from './metering'

export type RecordingKind = 'meeting' | 'debrief'

/**
 * Why a take stands still. "system": a call or another app has the microphone, and the take can go on.
 * After the other two it can only be saved or thrown away.
 */
export type InterruptionReason = 'system' | 'recorder_error' | 'media_reset'

export type StopReason = 'user' | 'silence' | 'max_duration' | 'after_interruption'

/** A take that is being recorded. Durations count recorded sound only; instants are ISO texts. */
type Take = { startedAt: string; elapsedMs: number }
/** Input levels from 0 to 1, the oldest first. */
type LiveTake = Take & { levels: readonly number[] }

/**
 * These phases look the same to the recorder and to the screens. "saved" is left out on purpose of
 * the type, so that `deriveStatus` has to translate it and can hand on the others as they are.
 */
type BeforeSaving =
  | { phase: 'idle' }
  | { phase: 'requesting_permission' }
  | { phase: 'permission_denied'; canAskAgain: boolean }
  | { phase: 'starting' }
  | { phase: 'start_failed'; error: unknown }
  | (LiveTake & { phase: 'recording'; promptOpen: boolean })
  | (LiveTake & { phase: 'interrupted'; reason: InterruptionReason; resumeError: unknown })
  | (Take & { phase: 'stopping'; reason: StopReason })
  | (Take & { phase: 'saving'; reason: StopReason })
  | (Take & { phase: 'save_failed'; reason: StopReason; error: unknown })
  | { phase: 'discarded' }

/** One take, from the press on record until it lies in the recording store. */
export type RecorderState =
  BeforeSaving | { phase: 'saved'; recording: LocalRecording; reason: StopReason }

/** What screens show: the recorder's state, and after saving how the upload goes. */
export type SessionStatus =
  | BeforeSaving
  | {
      phase: 'uploading'
      recording: LocalRecording
      step: UploadStep
      fraction: number
      stopReason: StopReason
    }
  | { phase: 'upload_failed'; recording: LocalRecording; error: unknown; stopReason: StopReason }
  | {
      phase: 'done'
      recording: LocalRecording
      meetingId: string
      meetingStatus: MeetingStatus
      stopReason: StopReason
    }
  /** Sent or deleted from another window. */
  | { phase: 'gone' }

/**
 * A tick without a level still counts time but adds no bar. `stop_requested` brings its own length
 * because time may have passed since the last tick.
 */
export type RecorderEvent =
  | { type: 'permission_requested' }
  | { type: 'permission_denied'; canAskAgain: boolean }
  | { type: 'permission_granted' }
  | { type: 'start_cancelled' }
  | { type: 'start_failed'; error: unknown }
  | { type: 'started'; startedAt: string }
  | { type: 'tick'; elapsedMs: number; level?: number }
  | { type: 'prompt_opened' }
  | { type: 'prompt_closed' }
  | { type: 'interrupted'; reason: InterruptionReason }
  | { type: 'resumed' }
  | { type: 'resume_failed'; error: unknown }
  | { type: 'stop_requested'; reason: StopReason; elapsedMs: number }
  | { type: 'stopped' }
  | { type: 'save_failed'; error: unknown }
  | { type: 'save_retry' }
  | { type: 'saved'; recording: LocalRecording }
  | { type: 'discarded' }

export const idleState: RecorderState = { phase: 'idle' }
export const requestingPermissionState: RecorderState = { phase: 'requesting_permission' }

type LiveState = Extract<RecorderState, { phase: 'recording' | 'interrupted' }>

/**
 * The type guard is what lets the reducer pass a state to `liveReducer`, which reads `levels`
 * without checking.
 */
export const isLive = (state: RecorderState): state is LiveState =>
  state.phase === 'recording' || state.phase === 'interrupted'

/** There is a take on this phone that would be lost. */
export const holdsAudio = (state: RecorderState): boolean =>
  ['recording', 'interrupted', 'stopping', 'saving', 'save_failed', 'saved'].includes(state.phase)

/**
 * A higher number replaces a lower one. After `media_reset` (2) a late `recorder_error` (1) is
 * ignored, and so is a repeat of the same reason, which leaves a `resumeError` in place.
 */
const INTERRUPTION_RANK: Record<InterruptionReason, number> = {
  system: 0,
  recorder_error: 1,
  media_reset: 2,
}

/** An event that does not fit the phase gives back the very same state, so nobody is told of a change. */
export function recorderReducer(state: RecorderState, event: RecorderEvent): RecorderState {
  switch (event.type) {
    case 'permission_requested':
      // A refusal or a failed start can be tried again from here. A second request while one is
      // open changes nothing.
      return ['idle', 'permission_denied', 'start_failed'].includes(state.phase)
        ? requestingPermissionState
        : state
    case 'permission_denied':
      return state.phase === 'requesting_permission'
        ? { phase: 'permission_denied', canAskAgain: event.canAskAgain }
        : state
    case 'permission_granted':
      return state.phase === 'requesting_permission' ? { phase: 'starting' } : state
    case 'start_cancelled':
      // Once recording has begun a cancel has no effect: by then there is sound, and the take has
      // to be stopped or discarded.
      return isBeginning(state) ? idleState : state
    case 'start_failed':
      return isBeginning(state) ? { phase: 'start_failed', error: event.error } : state
    case 'started':
      // A recorder that reports its start after a cancel finds the phase "idle" and cannot bring
      // the take back.
      return state.phase === 'starting'
        ? {
            phase: 'recording',
            startedAt: event.startedAt,
            elapsedMs: 0,
            levels: [],
            promptOpen: false,
          }
        : state
    case 'stopped':
      // The spread carries `startedAt`, `elapsedMs` and `reason` along to the save.
      return state.phase === 'stopping' ? { ...state, phase: 'saving' } : state
    case 'save_failed':
      return state.phase === 'stopping' || state.phase === 'saving'
        ? { ...state, phase: 'save_failed', error: event.error }
        : state
    case 'save_retry': {
      if (state.phase !== 'save_failed') return state
      const { startedAt, elapsedMs, reason } = state
      // A retry goes back to "stopping", not to "saving", because the stop itself may be what
      // failed. So `stopped` must come again before `saved` is accepted. The fields are picked one
      // by one to leave the old error behind.
      return { phase: 'stopping', startedAt, elapsedMs, reason }
    }
    case 'saved':
      return state.phase === 'saving'
        ? { phase: 'saved', recording: event.recording, reason: state.reason }
        : state
    case 'discarded':
      // Accepted from every other phase, even "saved", and final: no event leads out of it.
      return state.phase === 'discarded' ? state : { phase: 'discarded' }
    default:
      // Ticks or interruptions that arrive after the stop end here without effect.
      return isLive(state) ? liveReducer(state, event) : state
  }
}

type LiveEvent = Extract<
  RecorderEvent,
  {
    type:
      | 'tick'
      | 'prompt_opened'
      | 'prompt_closed'
      | 'interrupted'
      | 'resumed'
      | 'resume_failed'
      | 'stop_requested'
  }
>

function liveReducer(state: LiveState, event: LiveEvent): RecorderState {
  const { startedAt, elapsedMs, levels } = state
  switch (event.type) {
    case 'tick': {
      // A clock that reports less cannot shorten the take: 5000 followed by 200 stays 5000. While
      // interrupted the length may still be corrected upwards, but the levels stand still.
      const longer = { ...state, elapsedMs: Math.max(elapsedMs, event.elapsedMs) }
      return state.phase === 'recording' && event.level !== undefined
        ? { ...longer, levels: pushLevel(levels, event.level) }
        : longer
    }
    case 'prompt_opened':
      return state.phase === 'recording' && !state.promptOpen
        ? { ...state, promptOpen: true }
        : state
    case 'prompt_closed':
      return state.phase === 'recording' && state.promptOpen
        ? { ...state, promptOpen: false }
        : state
    case 'interrupted': {
      // While recording, any reason counts. The new state is written out field by field, so an
      // open prompt does not outlive the interruption and the error of an earlier resume is
      // cleared.
      const graver =
        state.phase === 'recording' ||
        INTERRUPTION_RANK[event.reason] > INTERRUPTION_RANK[state.reason]
      return graver
        ? {
            phase: 'interrupted',
            reason: event.reason,
            resumeError: undefined,
            startedAt,
            elapsedMs,
            levels,
          }
        : state
    }
    case 'resumed':
      // The take goes on with its old length and levels, and with the prompt closed.
      return state.phase === 'interrupted' && state.reason === 'system'
        ? { phase: 'recording', startedAt, elapsedMs, levels, promptOpen: false }
        : state
    case 'resume_failed':
      return state.phase === 'interrupted' ? { ...state, resumeError: event.error } : state
    case 'stop_requested':
      // Works from an interruption too, where the stop reason takes the place of the interruption
      // reason. The levels are dropped, as no later phase draws them.
      return {
        phase: 'stopping',
        startedAt,
        elapsedMs: Math.max(elapsedMs, event.elapsedMs),
        reason: event.reason,
      }
  }
}

const isBeginning = (state: RecorderState) =>
  state.phase === 'requesting_permission' || state.phase === 'starting'

export function deriveStatus(state: RecorderState, upload: UploadFlowState): SessionStatus {
  if (state.phase !== 'saved') return state
  const stopReason = state.reason
  switch (upload.status) {
    // The upload may not have begun when the take is saved. Showing its first step at 0 spares the
    // screens a phase of their own for that moment.
    case 'idle':
      return {
        phase: 'uploading',
        recording: state.recording,
        step: 'preparing',
        fraction: 0,
        stopReason,
      }
    case 'gone':
      return { phase: 'gone' }
    case 'uploading': {
      // From here on the recording comes from the upload, not from the saved state; only the stop
      // reason is still the recorder's.
      const { recording, step, fraction } = upload
      return { phase: 'uploading', recording, step, fraction, stopReason }
    }
    case 'failed':
      return {
        phase: 'upload_failed',
        recording: upload.recording,
        error: upload.error,
        stopReason,
      }
    case 'done': {
      const { recording, meetingId, meetingStatus } = upload
      return { phase: 'done', recording, meetingId, meetingStatus, stopReason }
    }
  }
}

export function stopReasonOf(status: SessionStatus): StopReason | undefined {
  if ('stopReason' in status) return status.stopReason
  // The phases are named because "interrupted" also has a `reason`, but one that tells why the
  // take paused, not why it ended.
  return status.phase === 'stopping' || status.phase === 'saving' || status.phase === 'save_failed'
    ? status.reason
    : undefined
}
