import type { LocalRecording } from '../store/recordingStore'

export type PendingUploadsListProps = {
  recordings: readonly LocalRecording[]
  problems: readonly string[]
  disabled: boolean
  onRetry: (recording: LocalRecording) => void
  onDelete: (recording: LocalRecording) => void
}

export function PendingUploadsList(_props: PendingUploadsListProps) {
  return null
}
