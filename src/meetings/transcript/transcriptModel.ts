import type { MeetingSource, Transcript, TranscriptSegment } from '@/foundations/api/meetingRecords'

/** What one voice says until another speaks. */
export type TranscriptTurn = TranscriptSegment

/** Asks the transcript to open on one line. A new nonce asks again, even for the same line. */
export type TranscriptFocus = {
  segmentIndex: number
  /** The words to emphasise in it. */
  quote: string | null
  nonce: number
}

type Speakers = Transcript['speakers']

export function speakerName(speaker: string, speakers: Speakers): string {
  const label = speakers[speaker]
  if (!label) return speaker
  if (label.kind === 'user') return 'You'
  return label.kind === 'person' ? label.displayName : label.label
}

export function transcriptTurns(segments: readonly TranscriptSegment[]): TranscriptTurn[] {
  const turns: TranscriptTurn[] = []
  for (const segment of segments) {
    const turn = turns.at(-1)
    if (turn?.speaker === segment.speaker) {
      turn.text = [turn.text, segment.text].filter(Boolean).join(' ')
      turn.endSeconds = segment.endSeconds
    } else {
      turns.push({ ...segment })
    }
  }
  return turns
}

/** The turn that a segment became part of. */
export function turnIndexOfSegment(
  segments: readonly TranscriptSegment[],
  segmentIndex: number,
): number | null {
  if (!Number.isInteger(segmentIndex) || !segments[segmentIndex]) return null
  return transcriptTurns(segments.slice(0, segmentIndex + 1)).length - 1
}

/** Whether the voice named "You" is known to be the user's. A debrief has only that one voice. */
export const userLabelIsTrusted = (
  { speakerAttribution = 'guess' }: Transcript,
  source: MeetingSource,
): boolean => source === 'debrief' || ['mic', 'manual', 'debrief'].includes(speakerAttribution)

/** Text that leaves the app never calls a voice "You" that was only guessed. */
export function outgoingSpeakerName(
  speaker: string,
  transcript: Transcript,
  source: MeetingSource,
): string {
  const { speakers, segments } = transcript
  if (speakers[speaker]?.kind !== 'user' || userLabelIsTrusted(transcript, source)) {
    return speakerName(speaker, speakers)
  }
  const voices = [...new Set(segments.map((segment) => segment.speaker))]
  const place = voices.indexOf(speaker)
  return `Speaker ${(place === -1 ? voices.length : place) + 1}`
}

/** The whole transcript as plain text. */
export function transcriptText(transcript: Transcript, source: MeetingSource): string {
  if (transcript.segments.length === 0) return transcript.text ?? ''
  return transcriptTurns(transcript.segments)
    .map(({ speaker, text }) => `${outgoingSpeakerName(speaker, transcript, source)}: ${text}`)
    .join('\n')
}

/** A recording too long for line-by-line timings comes as plain text. */
export function untimedParagraphs({ segments, text }: Transcript): string[] | null {
  if (segments.length > 0 || typeof text !== 'string') return null
  const paragraphs = text
    .split(/\r?\n/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean)
  return paragraphs.length > 0 ? paragraphs : null
}

export type QuotedSplit = { before: string; match: string; after: string }

/** The text around a quote, found whatever its capitals. */
export function splitAroundQuote(text: string, quote: string | null): QuotedSplit | null {
  const words = quote?.trim()
  if (!words) return null
  // Lower-casing both first could move positions: "İ" grows by a mark.
  const found = new RegExp(words.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&'), 'iu').exec(text)
  if (!found) return null
  const end = found.index + found[0].length
  return { before: text.slice(0, found.index), match: found[0], after: text.slice(end) }
}
