import { MINUTE_MS } from '@/contracts/time/spans'

const wholeSeconds = (seconds: number) => Math.max(0, Math.round(seconds))

/** A stopwatch reading, such as "0:05" or "1:00:00". */
export function formatElapsed(milliseconds: number): string {
  const total = Math.max(0, Math.floor(milliseconds / 1000))
  const hours = Math.floor(total / 3600)
  const minutes = Math.floor(total / 60) % 60
  const seconds = String(total % 60).padStart(2, '0')
  return hours > 0
    ? `${hours}:${String(minutes).padStart(2, '0')}:${seconds}`
    : `${minutes}:${seconds}`
}

/** How long something lasted, such as "1 h 7 min". */
export function formatLength(seconds: number): string {
  const total = wholeSeconds(seconds)
  if (total < 60) return 'under 1 min'
  const minutes = Math.round(total / 60)
  if (minutes < 60) return `${minutes} min`
  const hours = Math.floor(minutes / 60)
  return minutes % 60 === 0 ? `${hours} h` : `${hours} h ${minutes % 60} min`
}

/** A limit in words, such as "6 hours". */
export function formatLimit(seconds: number): string {
  const limit = roundLimit(seconds)
  if (!limit) return formatOddLimit(seconds)
  return counted(limit.count, limit.unit)
}

/** A limit before a noun, such as "6-hour". */
export function formatLimitAdjective(seconds: number): string {
  const limit = roundLimit(seconds)
  return limit ? `${limit.count}-${limit.unit}` : formatOddLimit(seconds)
}

function roundLimit(seconds: number): { count: number; unit: 'hour' | 'minute' } | null {
  const total = wholeSeconds(seconds)
  if (total >= 3600 && total % 3600 === 0) return { count: total / 3600, unit: 'hour' }
  if (total >= 60 && total < 3600 && total % 60 === 0) return { count: total / 60, unit: 'minute' }
  return null
}

function formatOddLimit(seconds: number): string {
  const total = wholeSeconds(seconds)
  return total < 60 ? `${total} s` : formatLength(total)
}

/** Such as "1 minute" or "2 minutes". */
export const counted = (count: number, unit: string): string =>
  `${count} ${unit}${count === 1 ? '' : 's'}`

/** When to try again after a refusal: "in about 25 minutes", "in about 2 hours" or "tomorrow". */
export function whenToTryAgain(waitMs: number): string {
  const minutes = Math.max(1, Math.ceil(waitMs / MINUTE_MS))
  if (minutes < 60) return `in about ${counted(minutes, 'minute')}`
  const hours = Math.round(minutes / 60)
  return hours < 12 ? `in about ${counted(hours, 'hour')}` : 'tomorrow'
}
