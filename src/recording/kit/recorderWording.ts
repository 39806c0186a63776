import { MEETING_LIMIT_ADJECTIVE } from '../recorder/lengthLimit'
import type { RecordingKind, SessionStatus, StopReason } from '../recorder/recorderState'

export const RECORDER_WORDING = {
  title: 'Record',
  debriefTitle: 'Debrief',
  choiceName: 'What are you recording?',
  inPerson: 'In person',
  online: 'Online call',
  upload: 'Upload a file',
  uploadLink: 'Have a recording? Upload a file',
  uploadHint: 'Opens Import, to choose an audio or video file for a recap',
  debriefLink: 'Missed it? Tell Orvo in a minute',
  debriefHint: 'Opens Debrief, to speak a short note after a conversation you could not record',
  start: 'Start recording',
  stop: 'Stop and recap',
}

/** Answers to a record button outside the app that was pressed while a take is in hand. */
export const RECORD_PRESS_WORDING = {
  microphoneTitle: 'Orvo can’t use the microphone',
  microphoneBody: 'Allow it in Settings, then press Record again.',
  notNow: 'Not now',
  openSettings: 'Open Settings',
  savingTitle: 'Still saving your last recording',
  savingBody: 'Press Record again in a moment to start a new one.',
  notSavedTitle: 'Your last recording isn’t saved yet',
  notSavedBody: 'Try again or delete it here, then press Record again to start a new one.',
}

export const FOREGROUND_ONLY_WORDING = {
  choiceTitle: 'Notifications are off for Orvo',
  choiceBody:
    'To keep recording with the screen off, Orvo needs notifications on. Turn them on in Settings, or record anyway and keep Orvo open on screen.',
  openSettings: 'Open Settings',
  recordAnyway: 'Record anyway',
  noticeTitle: 'Keep Orvo open',
  noticeBody: 'Recording pauses if you leave Orvo or the screen turns off.',
  pausedTitle: 'Recording paused',
  pausedBody: 'Recording paused while Orvo was not on screen. Everything up to the pause is kept.',
}

export type Capture = 'in_person' | 'online'
export type RecorderPlace = 'phone_app' | 'browser_call_audio' | 'browser_microphone' | 'web_app'

const ONLINE_LINES: Record<RecorderPlace, readonly string[]> = {
  phone_app: [
    'Orvo hears what this phone’s microphone hears, so play the call out loud nearby. To record the call itself, use Orvo on a computer.',
  ],
  browser_call_audio: [
    'Your microphone plus the meeting’s audio. Earphones are fine.',
    'Next, pick the meeting tab and leave Share audio on.',
  ],
  browser_microphone: [
    'This browser records only your microphone, so play the call out loud. To record the call itself, use Chrome or Edge on a computer.',
  ],
  web_app: [
    'Orvo hears what this microphone hears, so play the call out loud nearby. To record the call itself, use Orvo for Mac.',
  ],
}

/** What the choice between a room and a call means at this place. */
export const recorderChoiceLines = (
  capture: string,
  place: string,
): readonly string[] | undefined =>
  capture === 'in_person'
    ? ['Your microphone, for people in the room.']
    : Object.hasOwn(ONLINE_LINES, place)
      ? ONLINE_LINES[place as RecorderPlace]
      : undefined

export function statusLabelFor(status: SessionStatus): string | undefined {
  switch (status.phase) {
    case 'idle':
      return 'Ready'
    case 'requesting_permission':
    case 'starting':
      return 'Starting'
    case 'recording':
      return 'Recording'
    case 'interrupted':
      return status.reason === 'system' ? 'Paused' : 'Stopped'
    default:
      return undefined
  }
}

export function savingTitleFor(
  reason: StopReason | undefined,
  mode: RecordingKind = 'debrief',
): string | undefined {
  switch (reason) {
    case 'silence':
      return 'Stopped after the silence. Saving'
    case 'max_duration':
      return mode === 'meeting'
        ? `Reached the ${MEETING_LIMIT_ADJECTIVE} limit. Saving`
        : 'Reached the time limit. Saving'
    case 'user':
    case 'after_interruption':
      return 'Saving the recording'
    default:
      return undefined
  }
}

/** Cuts a message after its first sentence, so that it can head a notice. */
export function noticeParts(message: string): { title: string; rest: string | null } {
  const [, title, rest] = /^([^\n\r]*?[.!?])\s+(\S[^]*)$/.exec(message) ?? []
  return title && rest ? { title, rest } : { title: message, rest: null }
}
