import type { ChipTone } from '@/ui/controls/Chip'

/** Where the ": " behind a key point's topic may stand at the latest. */
export const KEY_POINT_TOPIC_MAX = 40

/** Takes "Budget: decided in March" apart. A point without a topic stays as it is. */
export function splitKeyPoint(point: string): { topic: string | null; rest: string } {
  const colon = point.indexOf(': ')
  const topic = point.slice(0, Math.max(0, colon)).trim()
  const rest = point.slice(colon + 2).trim()
  return colon <= KEY_POINT_TOPIC_MAX && topic && rest
    ? { topic, rest }
    : { topic: null, rest: point }
}

const INTENT_TONES = new Map<string, ChipTone>([
  ['buying', 'orvo'],
  ['ready to buy', 'orvo'],
  ['not yet', 'warn'],
  ['not interested', 'warn'],
  ['no budget', 'warn'],
])

export const intentTagTone = (tag: string): ChipTone =>
  INTENT_TONES.get(tag.trim().toLowerCase()) ?? 'brand'

const about = (count: number, unit: string) => `about ${count} ${unit}${count === 1 ? '' : 's'}`

/** How long a wait still lasts, rounded up: nobody should come back too early. */
export function waitCopy(waitMs: number): string {
  const minutes = Math.max(1, Math.ceil(waitMs / 60_000))
  return minutes < 90 ? about(minutes, 'minute') : about(Math.ceil(minutes / 60), 'hour')
}
