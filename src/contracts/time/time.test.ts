import type { Result } from '../results'
import { CalendarDate } from './calendarDate'
import {
  addDays,
  calendarDateInZone,
  IanaTimeZone,
  localDateTimeToInstant,
  LocalTime,
  startOfDayInZone,
  zoneOffsetMs,
} from './localTimes'
import { wallClockInZone } from './zoneClock'

const outcome = (result: Result<unknown>) =>
  result.ok ? result.value : result.error.details[0]?.reason

const SHAPE = 'must be a date in YYYY-MM-DD form'
const REAL = 'must be a real calendar date'
test.each([
  [' 2024-02-29 ', '2024-02-29'],
  ['2023-02-29', REAL],
  ['1900-02-29', REAL],
  ['0000-01-01', REAL],
  ['2024-13-01', REAL],
  ['2024-2-29', SHAPE],
  ['2024-02-29T10:00', SHAPE],
])('the date %j gives %j', (raw, expected) => {
  expect(outcome(CalendarDate.parse(raw))).toBe(expected)
})

test.each([
  ['2024-02-28', 1, '2024-02-29'],
  ['2024-03-01', -1, '2024-02-29'],
  ['2023-12-31', 1, '2024-01-01'],
  ['0050-12-31', 1, '0051-01-01'],
])('%s and %i days is %s', (date, days, expected) => {
  expect(CalendarDate.addDays(date, days)).toBe(expected)
  expect(CalendarDate.daysBetween(date, expected)).toBe(days)
})

test('names of zones and times of day are checked', () => {
  expect(outcome(IanaTimeZone.parse(' UTC '))).toBe('UTC')
  expect(outcome(IanaTimeZone.parse('Mars/Olympus'))).toBe('is not a time zone this runtime knows')
  expect(outcome(IanaTimeZone.parse('a'.repeat(65)))).toBe('must be an IANA time zone name')
  expect(outcome(IanaTimeZone.parse('+08:00'))).toBe('must be an IANA time zone name')
  expect(outcome(LocalTime.parse(' 07:30 '))).toBe('07:30')
  for (const time of ['7:30', '24:00', '07:60'])
    expect(outcome(LocalTime.parse(time))).toBe('must be a 24-hour time HH:MM')
})

test.each([
  ['an ordinary noon', 'America/New_York', '2024-01-10', '12:00', '2024-01-10T17:00:00.000Z'],
  [
    'an hour that clocks skip',
    'America/New_York',
    '2024-03-10',
    '02:30',
    '2024-03-10T07:30:00.000Z',
  ],
  ['the hour after it', 'America/New_York', '2024-03-10', '03:30', '2024-03-10T07:30:00.000Z'],
  [
    'an hour that comes twice',
    'America/New_York',
    '2024-11-03',
    '01:30',
    '2024-11-03T05:30:00.000Z',
  ],
  [
    'a midnight that clocks skip',
    'America/Sao_Paulo',
    '2018-11-04',
    '00:00',
    '2018-11-04T03:00:00.000Z',
  ],
  [
    'a day that an island skipped',
    'Pacific/Apia',
    '2011-12-30',
    '00:00',
    '2011-12-30T10:00:00.000Z',
  ],
  ['a time before 1970', 'Europe/London', '1969-07-20', '21:17', '1969-07-20T20:17:00.000Z'],
  ['a time in the first century', 'UTC', '0050-06-01', '08:00', '0050-06-01T08:00:00.000Z'],
])('%s in %s, %s %s', (_case, zone, date, time, expected) => {
  expect(localDateTimeToInstant(date, time, zone).toISOString()).toBe(expected)
})

test('a day begins when the zone says so, and can be longer than 24 hours', () => {
  const start = startOfDayInZone('2024-11-03', 'America/New_York')
  const next = startOfDayInZone('2024-11-04', 'America/New_York')
  expect(next.getTime() - start.getTime()).toBe(25 * 3_600_000)
  expect(calendarDateInZone(addDays(start, 1), 'America/New_York')).toBe('2024-11-03')
})

test('one instant has different dates on either side of the date line', () => {
  const instant = new Date('2024-05-01T11:00:00Z')
  expect(calendarDateInZone(instant, 'Pacific/Kiritimati')).toBe('2024-05-02')
  expect(calendarDateInZone(instant, 'Pacific/Pago_Pago')).toBe('2024-05-01')
})

test('offsets are whole seconds, also before 1970 and before the year 1', () => {
  const moments = [1_700_000_000_123, -1_500, Date.parse('0000-05-01T00:00:00.250Z')]
  expect(moments.map((moment) => zoneOffsetMs('UTC', moment))).toEqual([0, 0, 0])
  expect(zoneOffsetMs('Asia/Kolkata', -1)).toBe(19_800_000)
})

test('an unknown zone and a missing instant are range errors', () => {
  expect(() => wallClockInZone(0, 'Mars/Olympus')).toThrow(RangeError)
  expect(() => wallClockInZone(Number.NaN, 'UTC')).toThrow(RangeError)
})

describe('on a platform with date formatting of its own kind', () => {
  const formatting = jest.spyOn(Intl.DateTimeFormat.prototype, 'formatToParts')
  afterEach(() => formatting.mockReset())
  afterAll(() => formatting.mockRestore())

  const parts = { year: '2024', month: '05', day: '01', hour: '24', minute: '00', second: '00' }
  const answer = (values: Record<string, string>) =>
    formatting.mockReturnValue(
      Object.entries(values).map(([type, value]) => ({ type, value }) as Intl.DateTimeFormatPart),
    )

  test('hour 24 is the midnight that begins the day', () => {
    answer(parts)
    expect(wallClockInZone(Date.parse('2024-05-01'), 'UTC')).toMatchObject({ day: 1, hour: 0 })
  })

  test('a missing part is named, as a range error and to the rules as a broken precondition', () => {
    const { hour: _hour, ...withoutHour } = parts
    answer(withoutHour)
    expect(() => wallClockInZone(0, 'UTC')).toThrow(RangeError)
    expect(() => calendarDateInZone(new Date(0), 'UTC')).toThrow(
      expect.objectContaining({
        name: 'InvariantError',
        message: expect.stringContaining('did not return the hour part'),
      }),
    )
  })
})
