import { failField, ok, type Result } from '../results'
import { DAY_MS } from './spans'
import { utcMsOf } from './zoneClock'

/** A day as "YYYY-MM-DD". Dates compare in time when compared as texts. */
export type DateText = string
export type DateParts = { year: number; month: number; day: number }

const DATE = /^(\d{4})-(\d{2})-(\d{2})$/

const midnightUtcMs = (date: DateText) =>
  utcMsOf({ ...CalendarDate.parts(date), hour: 0, minute: 0 })

export const writeDate = ({ year, month, day }: DateParts): DateText =>
  [String(year).padStart(4, '0'), twoDigits(month), twoDigits(day)].join('-')

export const twoDigits = (value: number) => String(value).padStart(2, '0')

export const CalendarDate = {
  parse(raw: string, path = 'date'): Result<DateText> {
    const text = raw.trim()
    if (!DATE.test(text)) return failField(path, 'must be a date in YYYY-MM-DD form')
    const { year, month, day } = CalendarDate.parts(text)
    const isReal =
      year >= 1 &&
      month >= 1 &&
      month <= 12 &&
      day >= 1 &&
      day <= CalendarDate.daysInMonth(year, month)
    return isReal ? ok(text) : failField(path, 'must be a real calendar date')
  },

  parts(date: DateText): DateParts {
    const [year, month, day] = date.split('-').map(Number)
    return { year: year || 0, month: month || 0, day: day || 0 }
  },

  fromUtcInstant: (instant: Date): DateText =>
    writeDate({
      year: instant.getUTCFullYear(),
      month: instant.getUTCMonth() + 1,
      day: instant.getUTCDate(),
    }),

  compare: (a: DateText, b: DateText): -1 | 0 | 1 => (a < b ? -1 : a > b ? 1 : 0),

  addDays: (date: DateText, days: number): DateText =>
    CalendarDate.fromUtcInstant(new Date(midnightUtcMs(date) + days * DAY_MS)),

  daysBetween: (from: DateText, to: DateText): number =>
    // Adding 0 turns a negative zero into a plain one.
    Math.round((midnightUtcMs(to) - midnightUtcMs(from)) / DAY_MS) + 0,

  daysInMonth(year: number, month: number): number {
    const isLeapYear = (year % 4 === 0 && year % 100 !== 0) || year % 400 === 0
    if (month === 2) return isLeapYear ? 29 : 28
    return [4, 6, 9, 11].includes(month) ? 30 : 31
  },
}
