import type { MeetingAudio } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { calendarDateInZone, dateLabel } from '@/foundations/time/calendarDates'
import { counted, formatLength, whenToTryAgain } from '@/foundations/time/lengths'
import { turnTime } from '@/foundations/time/turnTime'

import type { PlaybackProblem } from './playback'

export const receiptOwner = (factId: string) => `receipt:${factId}`
export const recordingOwner = (meetingId: string) => `recording:${meetingId}`
export const transcriptOwner = (meetingId: string) => `transcript:${meetingId}`

export const PLAY_THIS_MOMENT = 'Play this moment'
export const AUDIO_NO_LONGER_KEPT = 'The recording is no longer kept, so this can’t be played.'
export const PLAYBACK_LOADING = 'Getting the recording…'
export const PLAYBACK_TRY_AGAIN = 'Try again'
export const YOUR_RECORDING = 'Your recording'
export const LISTEN_TO_RECORDING = 'Listen to the recording'

export const unavailableLine = (reason: string): string | null =>
  reason === 'deleted' ? AUDIO_NO_LONGER_KEPT : null

const PROBLEM_LINES: Partial<Record<PlaybackProblem, string>> = {
  offline: 'No connection. Connect to play this.',
  unplayable: 'This recording can’t be played on this device.',
  recording: 'Finish recording to play this.',
  failed: 'Could not play the recording.',
}

export const problemLine = (
  problem: PlaybackProblem,
  retryAfterMs: number | null,
): string | undefined =>
  problem === 'rate_limited'
    ? `You have played a lot of recordings today. Try again ${retryAfterMs === null ? 'later' : whenToTryAgain(retryAfterMs)}.`
    : PROBLEM_LINES[problem]

export const canRetry = (problem: PlaybackProblem): boolean =>
  problem === 'failed' || problem === 'offline' || problem === 'rate_limited'

/** "1:15 / 3:20", or only where it is while nobody knows the length. */
export function elapsedOfTotal(position: number, duration: number | null): string {
  const elapsed = turnTime(duration === null ? position : Math.min(position, duration))
  return duration ? `${elapsed} / ${turnTime(duration)}` : elapsed
}

/** The same for people who listen to the screen. */
export const spokenPosition = (position: number, duration: number | null): string =>
  duration ? `${timeInWords(position)} of ${timeInWords(duration)}` : timeInWords(position)

function timeInWords(time: number): string {
  const whole = Math.max(0, Math.floor(time))
  const minutes = Math.floor(whole / 60)
  const seconds = whole % 60
  return [
    minutes > 0 && counted(minutes, 'minute'),
    (seconds > 0 || minutes === 0) && counted(seconds, 'second'),
  ]
    .filter(Boolean)
    .join(' ')
}

// Players round the place of a seek to a little before it.
const LINE_SLACK_SECONDS = 0.05

/** Which line of a transcript is being heard; lines without a time are passed over. */
export function spokenLineIndex(
  startTimes: readonly (number | null)[],
  position: number,
): number | null {
  let spoken: number | null = null
  for (const [index, start] of startTimes.entries()) {
    if (start === null) continue
    if (start > position + LINE_SLACK_SECONDS) break
    spoken = index
  }
  return spoken
}

/** How long a kept recording is and until when Orvo keeps it; null when neither is known. */
export function keptRecordingLine(audio: MeetingAudio, zone: string, today: string): string | null {
  const { durationSeconds, keptUntil } = audio
  const sentences: string[] = []
  if (durationSeconds && durationSeconds > 0) sentences.push(`${formatLength(durationSeconds)}.`)
  try {
    const lastDay = dateLabel(calendarDateInZone(keptUntil, zone), today)
    sentences.push(`Orvo keeps it until ${lastDay}.`)
  } catch (error) {
    console.warn(`[playback] audio.keptUntil is not a usable instant: ${describeError(error)}`)
  }
  return sentences.join(' ') || null
}
