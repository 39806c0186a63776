import type { SessionStatus } from '@/recording/recorder/recorderState'

/** What a press on a record button outside the app does while the record screen is open. */
export type RecordPressAction =
  | 'start'
  | 'ask_microphone'
  | 'microphone_settings'
  | 'retry'
  | 'restart'
  | 'still_saving'
  | 'not_saved'
  | 'ignore'

export type RecordPressAnswerer = {
  action(): RecordPressAction
  perform(action: RecordPressAction): void
}

export function recordPressAction(status: SessionStatus): RecordPressAction {
  switch (status.phase) {
    case 'idle':
      return 'start'
    case 'permission_denied':
      return status.canAskAgain ? 'ask_microphone' : 'microphone_settings'
    case 'start_failed':
      return 'retry'
    case 'uploading':
    case 'upload_failed':
      return 'restart'
    case 'stopping':
    case 'saving':
      return 'still_saving'
    case 'save_failed':
      return 'not_saved'
    default:
      return 'ignore'
  }
}

let answerer: RecordPressAnswerer | null = null

/** The record screen answers presses while it is open; gives back how to withdraw. */
export function answerRecordPresses(next: RecordPressAnswerer): () => void {
  answerer = next
  return () => {
    // The recorder of the next take may have taken the place already.
    if (answerer === next) answerer = null
  }
}

/** What a press would do now; null while no record screen is open. */
export const openRecorderPressAction = (): RecordPressAction | null => answerer?.action() ?? null

export function pressOpenRecorder(): RecordPressAction | null {
  if (!answerer) return null
  const action = answerer.action()
  answerer.perform(action)
  return action
}
