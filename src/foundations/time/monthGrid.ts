import { writeDate } from '@/contracts/time/calendarDate'

const MONTH_NAMES = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
]

/** Months count from 1. */
export const monthName = (month: number): string => MONTH_NAMES[month - 1]!
export const monthTitle = (year: number, month: number): string => `${monthName(month)} ${year}`

/** The month's calendar dates in weeks from Monday, after an empty cell for each day before the first. */
export function monthGrid(year: number, month: number): (string | null)[] {
  const emptyCells = (new Date(Date.UTC(year, month - 1, 1)).getUTCDay() + 6) % 7
  const days = new Date(Date.UTC(year, month, 0)).getUTCDate()
  return [
    ...Array.from({ length: emptyCells }, () => null),
    ...Array.from({ length: days }, (_, index) => writeDate({ year, month, day: index + 1 })),
  ]
}
