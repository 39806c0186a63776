import type { MeetingDetails } from '../kit/meetingDraft'
import type { RecordingKind, SessionStatus } from './recorderState'

/** The answer to "notifications are off, so Orvo cannot record with the screen off". */
export type BackgroundChoice = 'open_settings' | 'record_anyway' | 'cancel'

export type RecordingSessionOptions = {
  mode: RecordingKind
  /** Begins the take by itself as soon as the screen is there. */
  autoStart: boolean
  initialDetails: MeetingDetails
  /** Without it such a take is recorded in the foreground only. */
  onBackgroundRefused?: () => Promise<BackgroundChoice>
}

/** One take on one screen, and all that the screen can do with it. */
export type RecordingSession = {
  status: SessionStatus
  details: MeetingDetails
  maxDurationMs: number
  /** This take is recorded only while Orvo is on screen. */
  foregroundOnly: boolean
  setDetails: (patch: Partial<MeetingDetails>) => void
  start: () => void
  stop: () => void
  resume: () => void
  keepRecording: () => void
  saveAfterInterruption: () => void
  retrySave: () => void
  retryUpload: () => void
  /** Deletes the take wherever it has got to; rejects when something of it was left. */
  discard: () => Promise<void>
  /** The app's page in the system settings, for the microphone. */
  openSettings: () => void
}

export function useRecordingSession(options: RecordingSessionOptions): RecordingSession {
  throw new Error(options.mode)
}
