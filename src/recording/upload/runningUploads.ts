import type { OrvoApi } from '@/foundations/api/orvoApi'
import { logFailure } from '@/foundations/reporting/logFailure'
import { runAlone } from '@/platform/otherWindows'

import { LocalRecordingError, UploadCancelledError } from '../store/recordingErrors'
import type { RecordingStore } from '../store/recordingStore'
import { uploadLocalRecording, type UploadOutcome } from './uploadLocalRecording'
import type { UploadProgress } from './uploadRules'

type RunningUpload = {
  cancelling: AbortController
  listeners: Set<(progress: UploadProgress) => void>
  outcome: Promise<UploadOutcome>
}

/** By the id of the recording: whoever asks, a recording is uploaded once. */
const running = new Map<string, RunningUpload>()

export const isUploading = (id: string): boolean => running.has(id)

/** The upload of a recording that is under way, or else a new one. */
export function joinUpload(api: OrvoApi, store: RecordingStore, id: string): RunningUpload {
  const known = running.get(id)
  if (known) return known

  const cancelling = new AbortController()
  const listeners: RunningUpload['listeners'] = new Set()
  async function upload(): Promise<UploadOutcome> {
    const recording = await store.get(id)
    if (!recording) {
      throw new LocalRecordingError('missing_file', `Recording ${id} is no longer on this phone`)
    }
    const { signal } = cancelling
    return uploadLocalRecording(
      {
        api,
        store,
        onProgress: (progress) => listeners.forEach((listener) => listener(progress)),
        isCancelled: () => signal.aborted,
        signal,
      },
      recording,
    )
  }
  const outcome = runAlone(`upload ${id}`, upload, cancelling.signal).finally(() =>
    running.delete(id),
  )
  const run = { cancelling, listeners, outcome }
  running.set(id, run)
  return run
}

/** Stops an upload and waits for its end. Answers how it went if it went well all the same. */
export async function cancelUpload(id: string): Promise<UploadOutcome | null> {
  const run = running.get(id)
  if (!run) return null
  run.cancelling.abort(new UploadCancelledError())
  try {
    return await run.outcome
  } catch (error) {
    if (error instanceof UploadCancelledError) return null
    logFailure(
      `[recording] upload of ${id} ended with an error while being cancelled`,
      error,
      'recording.upload_cancel',
    )
    return null
  }
}
