import { failField, InvariantError, ok, type Result } from '../results'
import { CalendarDate, writeDate, type DateText } from './calendarDate'
import {
  clockReaderFor,
  instantAtWallClock,
  MissingClockPartError,
  wallClockInZone,
  zoneOffsetAt,
} from './zoneClock'

/** A time of day as "HH:MM", from "00:00" to "23:59". */
export type TimeText = string
/** The name of a time zone, such as "Europe/Berlin". */
export type ZoneName = string

export const DEFAULT_TIME_ZONE: ZoneName = 'UTC'

const ZONE_NAME_MAX = 64
const ZONE_NAME = /^[A-Za-z][A-Za-z0-9_+-]*(?:\/[A-Za-z0-9_+-]+)*$/
const TIME = /^([01][0-9]|2[0-3]):([0-5][0-9])$/
const FORMATTING_FAILED = 'The date formatting of this platform failed'

export const IanaTimeZone = {
  /** The zone's name as this platform writes it. */
  parse(raw: string, path = 'timezone'): Result<ZoneName> {
    const name = raw.trim()
    if (name === '') return failField(path, 'must not be empty')
    if (name.length > ZONE_NAME_MAX || !ZONE_NAME.test(name))
      return failField(path, 'must be an IANA time zone name')
    try {
      return ok(clockReaderFor(name).resolvedOptions().timeZone)
    } catch (thrown) {
      if (thrown instanceof RangeError)
        return failField(path, 'is not a time zone this runtime knows')
      throw intlFailure(thrown)
    }
  },
}

export const LocalTime = {
  parse(raw: string, path = 'time'): Result<TimeText> {
    const text = raw.trim()
    return TIME.test(text) ? ok(text) : failField(path, 'must be a 24-hour time HH:MM')
  },
}

/** Names what the platform's date formatting threw, whatever that was. */
export function intlFailure(thrown: unknown): InvariantError {
  const [name, message] =
    thrown instanceof Error
      ? [thrown.name || 'Error', thrown.message || '(no message)']
      : ['NonErrorThrown', String(thrown)]
  return new InvariantError(`${FORMATTING_FAILED}: ${name}: ${message}`)
}

/** How far the zone is ahead of UTC, in milliseconds. */
export const zoneOffsetMs = (zone: ZoneName, instantMs: number): number =>
  readingClocks(() => zoneOffsetAt(instantMs, zone))

/** When the zone's clocks show this date and time; see `instantAtWallClock` for clock changes. */
export function localDateTimeToInstant(date: DateText, time: TimeText, zone: ZoneName): Date {
  const [hour = 0, minute = 0] = time.split(':').map(Number)
  const wanted = { ...CalendarDate.parts(date), hour, minute }
  return new Date(readingClocks(() => instantAtWallClock(wanted, zone)))
}

export const calendarDateInZone = (instant: Date, zone: ZoneName): DateText =>
  writeDate(readingClocks(() => wallClockInZone(instant.getTime(), zone)))

/** The first instant of a day, also where clocks skip midnight. */
export const startOfDayInZone = (date: DateText, zone: ZoneName): Date =>
  localDateTimeToInstant(date, '00:00', zone)

export const addSeconds = (instant: Date, seconds: number): Date =>
  new Date(instant.getTime() + seconds * 1000)

/** Adds days of 24 hours each. `CalendarDate.addDays` counts days as people do. */
export const addDays = (instant: Date, days: number): Date => addSeconds(instant, days * 86_400)

export const isValidDate = (instant: Date): boolean => !Number.isNaN(instant.getTime())

export const maxDate = (a: Date, b: Date): Date => (b.getTime() > a.getTime() ? b : a)

/** An unknown zone or no instant is the caller's affair; a clock without hours is a broken platform. */
function readingClocks<Reading>(read: () => Reading): Reading {
  try {
    return read()
  } catch (thrown) {
    if (thrown instanceof MissingClockPartError)
      throw new InvariantError(`${FORMATTING_FAILED}: it did not return the ${thrown.part} part.`)
    throw thrown
  }
}
