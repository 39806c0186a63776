import type { MeetingStatus } from '@/foundations/api/meetingRecords'

import type { LocalRecording, RecordingStore } from '../store/recordingStore'
import type { UploadStep } from './uploadRules'

/** What a screen shows of its upload. */
export type UploadFlowState =
  | { status: 'idle' }
  | { status: 'uploading'; recording: LocalRecording; step: UploadStep; fraction: number }
  | { status: 'failed'; recording: LocalRecording; error: unknown }
  | {
      status: 'done'
      recording: LocalRecording
      meetingId: string
      meetingStatus: MeetingStatus
    }

export type UploadFlow = {
  state: UploadFlowState
  /** Ends with the upload and never fails; `state` tells how it went. */
  upload: (recording: LocalRecording) => Promise<void>
  retry: () => Promise<void>
  reset: () => void
}

export const initialUploadFlowState: UploadFlowState = { status: 'idle' }

export function useUploadFlow(store: RecordingStore): UploadFlow {
  throw new Error(String(store))
}
