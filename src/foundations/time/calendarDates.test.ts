import {
  addDays,
  addDaysToDate,
  calendarDateInZone,
  calendarDaysBetween,
  dateLabel,
  daysBetweenDates,
  isIsoDate,
  localDateTimeToInstant,
  nextStepDueAt,
  nextWeekday,
  parseIsoDate,
  relativeDate,
  relativeDay,
  relativeDayInZone,
  timeInZone,
  toIsoDate,
  weekdayDayMonth,
} from './calendarDates'
import { formatElapsed, formatLength, formatLimit, formatLimitAdjective } from './lengths'
import { monthGrid, monthTitle } from './monthGrid'
import { deviceTimeZone, isKnownTimeZone } from './timeZones'

const NEW_YORK = 'America/New_York'

test.each([
  ['an ordinary winter noon', '2024-01-15', '12:00', '2024-01-15T17:00:00.000Z'],
  ['a time the clocks jump over', '2024-03-10', '02:30', '2024-03-10T07:30:00.000Z'],
  ['a time that comes twice', '2024-11-03', '01:30', '2024-11-03T05:30:00.000Z'],
  ['midnight', '2024-07-01', '00:00', '2024-07-01T04:00:00.000Z'],
])('%s in New York', (_moment, date, time, instant) => {
  expect(localDateTimeToInstant(date, time, NEW_YORK).toISOString()).toBe(instant)
})

test('an instant is read by the clocks of its zone', () => {
  expect(timeInZone('2024-03-10T07:30:00Z', NEW_YORK)).toBe('03:30')
  expect(timeInZone('2024-07-01T04:00:00Z', NEW_YORK)).toBe('00:00')
  expect(nextStepDueAt('2026-03-01', 'Asia/Singapore')).toBe('2026-03-01T01:00:00.000Z')

  const instant = '2026-03-01T11:30:00Z'
  expect(calendarDateInZone(instant, 'Pacific/Kiritimati')).toBe('2026-03-02')
  expect(calendarDateInZone(instant, 'Etc/GMT+12')).toBe('2026-02-28')
  const now = '2026-03-01T09:30:00Z'
  expect(relativeDayInZone(instant, 'Pacific/Kiritimati', now)).toBe('tomorrow')
  expect(relativeDayInZone(instant, 'UTC', now)).toBe('today')
})

test('what is no date, time or instant is refused by name', () => {
  expect(() => daysBetweenDates('2026-3-1', '2026-03-01')).toThrow(
    new RangeError('Not a calendar date (YYYY-MM-DD): "2026-3-1"'),
  )
  expect(() => localDateTimeToInstant('2026-03-01', '24:00', 'UTC')).toThrow(
    new RangeError('Not a 24-hour time (HH:MM): "24:00"'),
  )
  expect(() => calendarDateInZone('soon', 'UTC')).toThrow(new RangeError('Not an instant: "soon"'))
  expect(() => parseIsoDate('soon')).toThrow(new RangeError('Not an ISO date (YYYY-MM-DD): "soon"'))
})

test('calendar dates roll over months, leap days and years', () => {
  expect(daysBetweenDates('2024-03-31', '2024-04-01')).toBe(1)
  expect(daysBetweenDates('2024-02-30', '2024-03-01')).toBe(0)
  expect(addDaysToDate('2024-02-28', 1)).toBe('2024-02-29')
  expect(addDaysToDate('2026-02-28', 1)).toBe('2026-03-01')
  expect(addDaysToDate('2026-01-01', -1)).toBe('2025-12-31')
})

test.each([
  ['2026-01-02', 'today'],
  ['2026-01-03', 'tomorrow'],
  ['2026-01-01', 'yesterday'],
  ['2026-01-08', 'Thu'],
  ['2025-12-27', 'Sat'],
  ['2026-01-09', '9 Jan'],
  ['2025-12-26', '26 Dec 2025'],
])('%s seen from Friday 2 January 2026 is %s', (date, word) => {
  expect(relativeDate(date, '2026-01-02')).toBe(word)
  expect(relativeDay(parseIsoDate(date), new Date(2026, 0, 2, 23, 59))).toBe(word)
})

test('a date label always names the day', () => {
  expect(dateLabel('2026-03-09', '2026-01-01')).toBe('Mon 9 Mar')
  expect(dateLabel('2027-03-09', '2026-01-01')).toBe('Tue 9 Mar 2027')
  expect(weekdayDayMonth(new Date(2026, 2, 9, 8), new Date(2025, 0, 1))).toBe('Mon 9 Mar 2026')
})

test('days of this device are calendar days, not spans of 24 hours', () => {
  expect(toIsoDate(parseIsoDate('2026-03-01'))).toBe('2026-03-01')
  expect(isIsoDate('2026-02-30')).toBe(false)
  expect(isIsoDate('2026-02-28')).toBe(true)
  expect(calendarDaysBetween(new Date(2026, 2, 1, 23, 59), new Date(2026, 2, 2, 0, 1))).toBe(1)
  expect(addDays(new Date(2026, 2, 28, 9, 30), 7)).toEqual(new Date(2026, 3, 4, 9, 30))
  const monday = new Date(2026, 2, 9, 15)
  expect(nextWeekday(monday, 1)).toEqual(new Date(2026, 2, 16))
  expect(nextWeekday(monday, 0)).toEqual(new Date(2026, 2, 15))
})

test.each([
  [0, 'under 1 min', '0 s', '0 s'],
  [30, 'under 1 min', '30 s', '30 s'],
  [60, '1 min', '1 minute', '1-minute'],
  [89, '1 min', '1 min', '1 min'],
  [90, '2 min', '2 min', '2 min'],
  [300, '5 min', '5 minutes', '5-minute'],
  [3570, '1 h', '1 h', '1 h'],
  [3600, '1 h', '1 hour', '1-hour'],
  [4000, '1 h 7 min', '1 h 7 min', '1 h 7 min'],
  [21600, '6 h', '6 hours', '6-hour'],
])('%d seconds last %s', (seconds, length, limit, adjective) => {
  expect([formatLength(seconds), formatLimit(seconds), formatLimitAdjective(seconds)]).toEqual([
    length,
    limit,
    adjective,
  ])
})

test('a stopwatch shows hours only when there are any', () => {
  const readings = [-5, 5999, 600_000, 3_600_000, 86_400_000].map(formatElapsed)
  expect(readings).toEqual(['0:00', '0:05', '10:00', '1:00:00', '24:00:00'])
})

test('a month stands in weeks from Monday', () => {
  const emptyCells = (cells: (string | null)[]) => cells.filter((cell) => cell === null).length
  const september = monthGrid(2024, 9)
  expect([emptyCells(september), september.length]).toEqual([6, 36])
  expect(emptyCells(monthGrid(2024, 4))).toBe(0)
  expect(monthGrid(2026, 3)).toHaveLength(37)
  expect(monthGrid(2024, 2).at(-1)).toBe('2024-02-29')
  expect(monthTitle(2026, 12)).toBe('December 2026')
})

test('an unknown zone is told apart, and a device without one counts in UTC', () => {
  expect(['UTC', NEW_YORK, 'Mars/Olympus', ''].map(isKnownTimeZone)).toEqual([
    true,
    true,
    false,
    false,
  ])
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const format = jest.spyOn(Intl, 'DateTimeFormat')
  format.mockReturnValueOnce({ resolvedOptions: () => ({ timeZone: '' }) } as never)
  expect(deviceTimeZone()).toBe('UTC')
  format.mockImplementationOnce(() => {
    throw new TypeError('no data')
  })
  expect(deviceTimeZone()).toBe('UTC')
  expect(warn.mock.calls.map(([text]) => text)).toEqual([
    expect.stringMatching(/^\[time\]/),
    expect.stringMatching(/^\[time\].*TypeError: no data$/),
  ])
  jest.restoreAllMocks()
})
