import { isOrvoApiError } from '@/foundations/errors/orvoApiError'
import { firstName } from '@/foundations/words/peopleWords'

export const KEEP_WARM_BUTTON = 'Draft a note'
export const KEEP_WARM_AGAIN = 'Write again'
export const KEEP_WARM_NOTE =
  'A short hello with no ask, written from your last conversation and what you confirmed. Nothing is sent until you send it.'
export const KEEP_WARM_SLOW = 'This can take up to a minute.'
export const KEEP_WARM_PERMISSION =
  'Orvo needs your permission for AI processing to write this note.'

export const keepWarmTitle = (name: string): string => `A note to ${firstName(name)}`
export const keepWarmWriting = (name: string): string => `Writing a note to ${firstName(name)}…`
export const keepWarmNothing = (name: string): string =>
  `Not enough to write from yet. Confirm a few things Orvo noticed about ${firstName(name)}, or record a conversation with them.`

/** When to come back after too many notes. */
export function keepWarmRateLimited(error: unknown): string {
  const waitMs = isOrvoApiError(error) ? error.retryAfterMs : null
  return `You have drafted a lot of notes today. Try again ${waitMs === null ? 'tomorrow' : waitWords(waitMs)}.`
}

function waitWords(waitMs: number): string {
  const minutes = Math.max(1, Math.ceil(waitMs / 60_000))
  if (minutes < 60) return inAbout(minutes, 'minute')
  const hours = Math.round(minutes / 60)
  return hours < 12 ? inAbout(hours, 'hour') : 'tomorrow'
}

const inAbout = (count: number, unit: string) =>
  `in about ${count} ${unit}${count === 1 ? '' : 's'}`
