import { twoDigits, writeDate } from '@/contracts/time/calendarDate'
import { DAY_MS } from '@/contracts/time/spans'
import { instantAtWallClock, utcMsOf, wallClockInZone } from '@/contracts/time/zoneClock'

/** An ISO-8601 text with its offset, as the backend sends it, or a point in time. */
export type Instant = string | Date

export const NEXT_STEP_REMINDER_TIME = '09:00'

const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

const DATE_SHAPE = /^(\d{4})-(\d{2})-(\d{2})$/
const TIME_SHAPE = /^([01]\d|2[0-3]):([0-5]\d)$/

// Calendar dates: "YYYY-MM-DD" texts without a zone. They are counted as UTC midnights, because a day
// in a real zone can last 23 or 25 hours.

/** Whole days from the first date to the second. */
export function daysBetweenDates(first: string, second: string): number {
  const end = midnightOf(second)
  return Math.round((end - midnightOf(first)) / DAY_MS)
}

export function addDaysToDate(date: string, days: number): string {
  return new Date(midnightOf(date) + days * DAY_MS).toISOString().slice(0, 10)
}

/** "Mon 9 Mar", with the year when it is not today's. */
export function dateLabel(date: string, today: string): string {
  const midnight = midnightOf(date)
  midnightOf(today)
  return `${weekdayOf(midnight)} ${dayAndMonth(midnight, today)}`
}

/** The same, as promises and next steps call it. */
export const shortDate = dateLabel

/** "today", "tomorrow", "yesterday", a weekday within six days, otherwise the date. */
export function relativeDate(date: string, today: string): string {
  const days = daysBetweenDates(today, date)
  if (days === 0) return 'today'
  if (days === 1) return 'tomorrow'
  if (days === -1) return 'yesterday'
  const midnight = midnightOf(date)
  return Math.abs(days) <= 6 ? weekdayOf(midnight) : dayAndMonth(midnight, today)
}

// Instants, read in a named zone.

export function calendarDateInZone(instant: Instant, zone: string): string {
  return writeDate(wallClockInZone(millisecondsOf(instant), zone))
}

/** The 24-hour time, such as "09:05". */
export function timeInZone(instant: Instant, zone: string): string {
  const clock = wallClockInZone(millisecondsOf(instant), zone)
  return `${twoDigits(clock.hour)}:${twoDigits(clock.minute)}`
}

export function relativeDayInZone(instant: Instant, zone: string, now: Instant): string {
  return relativeDate(calendarDateInZone(instant, zone), calendarDateInZone(now, zone))
}

/**
 * When the zone's clocks show this date and time. A time that comes twice, as clocks are set back,
 * means the first; one that clocks jump over lands as long after the jump as it stood in the gap.
 */
export function localDateTimeToInstant(date: string, time: string, zone: string): Date {
  const [year, month, day] = partsOf(date)
  const [hour, minute] = hourAndMinuteOf(time)
  return new Date(instantAtWallClock({ year, month, day, hour, minute }, zone))
}

export function nextStepDueAt(date: string, zone: string): string {
  return localDateTimeToInstant(date, NEXT_STEP_REMINDER_TIME, zone).toISOString()
}

// Dates of this device, for what exists only on it, such as recordings waiting to upload.

export function toIsoDate(date: Date): string {
  return writeDate({ year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() })
}

export function isIsoDate(text: string): boolean {
  return DATE_SHAPE.test(text) && toIsoDate(parseIsoDate(text)) === text
}

/** Midnight on this device; `new Date(text)` would give midnight in UTC. */
export function parseIsoDate(text: string): Date {
  const parts = DATE_SHAPE.exec(text)
  if (!parts) throw new RangeError(`Not an ISO date (YYYY-MM-DD): "${text}"`)
  const midnight = new Date(2000, 0, 1)
  midnight.setFullYear(Number(parts[1]), Number(parts[2]) - 1, Number(parts[3]))
  return midnight
}

export function startOfDay(date: Date): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate())
}

export function addDays(date: Date, days: number): Date {
  const moved = new Date(date)
  moved.setDate(moved.getDate() + days)
  return moved
}

export function calendarDaysBetween(a: Date, b: Date): number {
  return daysBetweenDates(toIsoDate(a), toIsoDate(b))
}

/** The next such weekday (0 is Sunday) strictly after the date. */
export function nextWeekday(date: Date, weekday: number): Date {
  return addDays(startOfDay(date), (weekday - date.getDay() + 7) % 7 || 7)
}

export function weekdayShort(date: Date): string {
  return WEEKDAYS[date.getDay()]!
}

export function dayMonth(date: Date, now: Date = new Date()): string {
  return dayAndMonth(midnightOf(toIsoDate(date)), toIsoDate(now))
}

export function weekdayDayMonth(date: Date, now: Date = new Date()): string {
  return `${weekdayShort(date)} ${dayMonth(date, now)}`
}

export function relativeDay(date: Date, now: Date = new Date()): string {
  return relativeDate(toIsoDate(date), toIsoDate(now))
}

function partsOf(date: string): [year: number, month: number, day: number] {
  const parts = DATE_SHAPE.exec(date)
  if (!parts) throw new RangeError(`Not a calendar date (YYYY-MM-DD): "${date}"`)
  return [Number(parts[1]), Number(parts[2]), Number(parts[3])]
}

function hourAndMinuteOf(time: string): [hour: number, minute: number] {
  const parts = TIME_SHAPE.exec(time)
  if (!parts) throw new RangeError(`Not a 24-hour time (HH:MM): "${time}"`)
  return [Number(parts[1]), Number(parts[2])]
}

/** A day or month out of range rolls over, as the 30th of February does into March. */
function midnightOf(date: string): number {
  const [year, month, day] = partsOf(date)
  return utcMsOf({ year, month, day, hour: 0, minute: 0 })
}

function millisecondsOf(instant: Instant): number {
  const milliseconds = typeof instant === 'string' ? Date.parse(instant) : instant.getTime()
  if (Number.isNaN(milliseconds)) throw new RangeError(`Not an instant: "${String(instant)}"`)
  return milliseconds
}

const weekdayOf = (midnight: number) => WEEKDAYS[new Date(midnight).getUTCDay()]!

function dayAndMonth(midnight: number, today: string): string {
  const date = new Date(midnight)
  const text = `${date.getUTCDate()} ${MONTHS[date.getUTCMonth()]}`
  const year = date.getUTCFullYear()
  return year === Number(today.slice(0, 4)) ? text : `${text} ${year}`
}
