import type { Meeting, Recap, Transcript } from '@/foundations/api/meetingRecords'

import { speakerName, transcriptTurns, type TranscriptTurn } from '../transcriptModel'

export const SAMPLE_MAX_CHARS = 140
export const SAMPLE_MIN_WORDS = 8
export const ROWS_SHOWN = 6
// A space earlier than this would leave too little of the sample.
const EARLIEST_BREAK = 0.6

const CJK = /[\u3040-\u30FF\u3400-\u9FFF\uAC00-\uD7AF]/g
const WORD = /[a-z0-9\u00C0-\u024F\u0370-\u1FFF]/i

export type SpeakerRow = {
  speaker: string
  label: string
  /** Orvo takes this voice for the user's. */
  assumed: boolean
  /** Null when none of what the voice said has a time. */
  talkSeconds: number | null
  sample: string
  sampleStartSeconds: number | null
  words: number
}

type MeetingSourceOnly = Pick<Meeting, 'source'>

export function shouldAskWhoIsYou(
  transcript: Transcript | null,
  { source }: MeetingSourceOnly,
): boolean {
  if (!transcript || source === 'debrief' || transcript.segments.length === 0) return false
  return (transcript.speakerAttribution ?? 'guess') === 'guess'
}

export const hasUserSpeaker = ({ speakers }: Transcript): boolean =>
  Object.values(speakers).some(({ kind }) => kind === 'user')

/** The voices have names, but none of them is the user's. */
export const nobodyIsYou = (
  transcript: Transcript | null,
  { source }: MeetingSourceOnly,
): boolean =>
  transcript !== null &&
  source !== 'debrief' &&
  Object.keys(transcript.speakers).length > 0 &&
  !hasUserSpeaker(transcript)

export const recapIsBySpeaker = (recap: Recap | null): boolean =>
  recap?.promisesBySpeaker === true && recap.content.kind !== 'internal'

/** Chinese, Japanese and Korean are written without spaces; two characters count as a word there. */
export function wordCount(text: string): number {
  const cjk = text.match(CJK)?.length ?? 0
  const spaced = text.replace(CJK, ' ').split(/\s+/)
  return spaced.filter((piece) => WORD.test(piece)).length + Math.ceil(cjk / 2)
}

export function cutSample(text: string, limit: number = SAMPLE_MAX_CHARS): string {
  const line = text.replace(/\s+/g, ' ').trim()
  if (line.length <= limit) return line
  // Half of an emoji would show as a box.
  const head = line.slice(0, limit).replace(/[\uD800-\uDBFF]$/, '')
  const lastSpace = head.lastIndexOf(' ')
  const kept = lastSpace >= EARLIEST_BREAK * limit ? head.slice(0, lastSpace) : head
  return `${kept.replace(/[\s,;:.\-–—]+$/, '')}…`
}

export function talkTimeLabel(seconds: number | null): string | null {
  if (seconds === null || seconds <= 0) return null
  const rounded = Math.round(seconds)
  if (rounded < 60) return `${Math.max(1, rounded)} sec`
  const minutes = Math.round(rounded / 60)
  if (minutes < 60) return `${minutes} min`
  const rest = minutes % 60
  return `${Math.floor(minutes / 60)} h${rest ? ` ${rest} min` : ''}`
}

/** A row for each voice, in the order in which they first speak. */
export function speakerRows(transcript: Transcript): {
  rows: SpeakerRow[]
  assumedSpeaker: string | null
} {
  const { segments, speakers } = transcript
  const talkSeconds = new Map<string, number>()
  for (const { speaker, startSeconds, endSeconds } of segments) {
    if (startSeconds === null || endSeconds === null) continue
    const length = Math.max(0, endSeconds - startSeconds)
    talkSeconds.set(speaker, (talkSeconds.get(speaker) ?? 0) + length)
  }

  const turnsOf = new Map<string, TranscriptTurn[]>()
  for (const turn of transcriptTurns(segments)) {
    turnsOf.set(turn.speaker, [...(turnsOf.get(turn.speaker) ?? []), turn])
  }

  const rows = Array.from(turnsOf, ([speaker, turns]): SpeakerRow => {
    const counted = turns.map((turn) => ({ turn, words: wordCount(turn.text) }))
    const sample =
      counted.find(({ words }) => words >= SAMPLE_MIN_WORDS) ??
      counted.reduce((most, next) => (next.words > most.words ? next : most))
    return {
      speaker,
      label: speakerName(speaker, speakers),
      assumed: speakers[speaker]?.kind === 'user',
      talkSeconds: talkSeconds.get(speaker) ?? null,
      sample: cutSample(sample.turn.text),
      sampleStartSeconds: sample.turn.startSeconds,
      words: counted.reduce((sum, { words }) => sum + words, 0),
    }
  })
  return { rows, assumedSpeaker: rows.find(({ assumed }) => assumed)?.speaker ?? null }
}

/** Of many voices those that spoke the most, still in the order in which they first speak. */
export function shownRows(
  rows: readonly SpeakerRow[],
  expanded: boolean,
  limit: number = ROWS_SHOWN,
): readonly SpeakerRow[] {
  if (expanded || rows.length <= limit) return rows
  const loudest = [...rows]
    .sort((a, b) => (b.talkSeconds ?? 0) - (a.talkSeconds ?? 0) || b.words - a.words)
    .slice(0, limit)
  return rows.filter((row) => loudest.includes(row))
}
