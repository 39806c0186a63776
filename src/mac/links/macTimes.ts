import type { Instant } from '@/foundations/api/accountRecords'

// A Mac stands where the phone is, so these follow the device and not the account's time zone.

export function minutesAgo(instant: Instant, now: number): string {
  const minutes = Math.max(0, Math.floor((now - Date.parse(instant)) / 60_000))
  if (minutes === 0) return 'just now'
  return minutes === 1 ? '1 minute ago' : `${minutes} minutes ago`
}

export const shortDate = (instant: Instant): string =>
  new Date(instant).toLocaleDateString(undefined, {
    day: 'numeric',
    month: 'short',
    year: 'numeric',
  })

export function signedInWhen(instant: Instant, now: number): string {
  const then = new Date(instant)
  const time = then.toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit' })
  const isToday = then.toDateString() === new Date(now).toDateString()
  return `${isToday ? 'today' : shortDate(instant)} at ${time}`
}
