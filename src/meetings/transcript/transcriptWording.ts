import type { Meeting, Transcript } from '@/foundations/api/meetingRecords'
import { formatMeetingDuration } from '@/foundations/words/meetingWords'

import { untimedParagraphs } from './transcriptModel'

export const UNTIMED_TRANSCRIPT_NOTE =
  'This recording is too long for line-by-line timings, so its transcript is shown as plain text.'
export const TRANSCRIPT_HELPER_NOBODY = 'Nobody is marked as you yet. Tap a name to say who is who.'
export const TRANSCRIPT_HELPER_ASSUMED = 'Speaker names are a best guess. Tap a name to correct it.'
export const COPY_FAILED = 'Could not copy the transcript. Please try again.'

/** "2 speakers · 32 min", or what is known of it. */
export function transcriptSummary(
  transcript: Transcript,
  { durationSeconds }: Pick<Meeting, 'durationSeconds'>,
): string {
  const count = speakerCount(transcript)
  const speakers = count > 0 && `${count} ${count === 1 ? 'speaker' : 'speakers'}`
  return [speakers, formatMeetingDuration(durationSeconds)].filter(Boolean).join(' · ')
}

function speakerCount(transcript: Transcript): number {
  if (untimedParagraphs(transcript)) return 0
  const { segments, speakers } = transcript
  return segments.length > 0
    ? new Set(segments.map(({ speaker }) => speaker)).size
    : Object.keys(speakers).length
}
