/*
 * Follows one upload for a screen as a small state machine. `upload` in the hook joins the run for
 * a recording, turns its progress and its end into events, and the reducer turns those events into
 * the state that is shown. The reducer alone decides which events count at the moment, so the
 * async code dispatches without looking at the state first. A failure is followed by another look
 * into the store, which tells a recording that can be retried from one that is gone.
 */
import { useReducer } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { MeetingStatus } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureException } from '@/foundations/reporting/reporting'

import type { LocalRecording, RecordingStore } from '../store/recordingStore'
import { joinUpload } from './runningUploads'
import type { UploadProgress, UploadStep } from './uploadRules'

/** What a screen shows of its upload. */
export type UploadFlowState =
  | { status: 'idle' }
  | { status: 'uploading'; recording: LocalRecording; step: UploadStep; fraction: number }
  | { status: 'failed'; recording: LocalRecording; error: unknown }
  /** Another window has sent or deleted it meanwhile. */
  | { status: 'gone' }
  | {
      status: 'done'
      recording: LocalRecording
      meetingId: string
      meetingStatus: MeetingStatus
    }

export type UploadFlowEvent =
  | { type: 'start'; recording: LocalRecording }
  | ({ type: 'progress' } & UploadProgress)
  | { type: 'failed'; recording: LocalRecording; error: unknown }
  | { type: 'done'; meetingId: string; meetingStatus: MeetingStatus }
  | { type: 'gone' | 'reset' }

export type UploadFlow = {
  state: UploadFlowState
  /** Ends with the upload and never fails; `state` tells how it went. */
  upload: (recording: LocalRecording) => Promise<void>
  retry: () => Promise<void>
  reset: () => void
}

export const initialUploadFlowState: UploadFlowState = { status: 'idle' }

export function uploadFlowReducer(state: UploadFlowState, event: UploadFlowEvent): UploadFlowState {
  // Outside an upload only `start` and `reset` have an effect, so progress or a result that comes
  // in late is dropped.
  if (state.status !== 'uploading') {
    if (event.type === 'reset') return initialUploadFlowState
    // `done` holds until a `reset`; from `idle`, `failed` and `gone` a new start is taken at once.
    if (event.type !== 'start' || state.status === 'done') return state
    return { status: 'uploading', recording: event.recording, step: 'preparing', fraction: 0 }
  }
  switch (event.type) {
    // With 0.6 on show, progress of 0.1 from a second sending changes the step but leaves the
    // fraction at 0.6.
    case 'progress':
      // A recording that is sent a second time must not seem to go backwards.
      return { ...state, step: event.step, fraction: Math.max(state.fraction, event.fraction) }
    case 'failed':
      // Takes the recording from the event, not the state: it was read again after the failure,
      // and `retry` passes it on.
      return { status: 'failed', recording: event.recording, error: event.error }
    case 'gone':
      return { status: 'gone' }
    case 'done': {
      const { meetingId, meetingStatus } = event
      return { status: 'done', recording: state.recording, meetingId, meetingStatus }
    }
    // A `start` or `reset` during an upload changes nothing.
    default:
      return state
  }
}

export function useUploadFlow(store: RecordingStore): UploadFlow {
  const api = useApi()
  const [state, dispatch] = useReducer(uploadFlowReducer, initialUploadFlowState)

  async function upload(recording: LocalRecording): Promise<void> {
    const { id } = recording
    dispatch({ type: 'start', recording })
    const { listeners, outcome } = joinUpload(api, store, id)
    const listener = (progress: UploadProgress) => dispatch({ type: 'progress', ...progress })
    listeners.add(listener)
    try {
      const { meetingId, meetingStatus } = await outcome
      dispatch({ type: 'done', meetingId, meetingStatus })
    } catch (error) {
      // The run writes its progress to the store, so the object passed in may be out of date by
      // now.
      const left = await readAgain(store, recording)
      if (left) logFailure(`[recording] upload of ${id} failed`, error, 'recording.upload')
      dispatch(left ? { type: 'failed', recording: left, error } : { type: 'gone' })
    }
    // Reached after success and failure alike, because the catch block does not rethrow and
    // `readAgain` handles its own read errors.
    listeners.delete(listener)
  }

  return {
    state,
    upload,
    retry: async () => {
      // Does nothing unless the state of this render is `failed`.
      if (state.status === 'failed') await upload(state.recording)
    },
    reset: () => dispatch({ type: 'reset' }),
  }
}

/** The recording with the progress that its failed upload has made; null when it is no longer here. */
async function readAgain(
  store: RecordingStore,
  recording: LocalRecording,
): Promise<LocalRecording | null> {
  try {
    // The `await` matters: without it a rejected read would skip the catch below and make `upload`
    // reject.
    return await store.get(recording.id)
  } catch (error) {
    console.warn(
      `[recording] could not re-read ${recording.id} after a failed upload: ${describeError(error)}`,
    )
    captureException(error, 'recording.store_read')
    // An unreadable store does not prove that the recording is gone, so the known copy keeps the
    // retry possible.
    return recording
  }
}
