import type { LocalRecording, RecordingStore } from '../store/recordingStore'

export type PendingRecordingsState =
  | { status: 'loading' }
  | { status: 'ready'; recordings: LocalRecording[]; problems: string[] }
  | { status: 'error'; error: unknown }

export function usePendingRecordings(store: RecordingStore): {
  state: PendingRecordingsState
  reload: () => Promise<void>
} {
  throw new Error(String(store))
}
