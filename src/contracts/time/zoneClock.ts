import { DAY_MS } from './spans'

/** What the clocks of a zone show: months from 1 to 12, hours from 0 to 23. */
export type WallClock = {
  year: number
  month: number
  day: number
  hour: number
  minute: number
  second: number
}
export type ClockPart = keyof WallClock

/** The platform formatted an instant but left out a part of the date or time. */
export class MissingClockPartError extends RangeError {
  readonly part: ClockPart

  constructor(part: ClockPart, zone: string) {
    super(`No ${part} in the date and time of the zone ${zone}`)
    this.part = part
  }
}

// Making a formatter costs far more than using one, above all on phones.
const clockReaders = new Map<string, Intl.DateTimeFormat>()

/** The formatter that reads a zone's clocks. A zone the platform does not know throws a RangeError. */
export function clockReaderFor(zone: string): Intl.DateTimeFormat {
  const held = clockReaders.get(zone)
  if (held) return held
  const reader = new Intl.DateTimeFormat('en-US', {
    timeZone: zone,
    hourCycle: 'h23',
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    second: '2-digit',
  })
  clockReaders.set(zone, reader)
  return reader
}

/** Date and time read as if they were UTC. `Date.UTC` would take the year 50 for 1950. */
export function utcMsOf(clock: Omit<WallClock, 'second'> & { second?: number }): number {
  const date = new Date(0)
  date.setUTCFullYear(clock.year, clock.month - 1, clock.day)
  return date.setUTCHours(clock.hour, clock.minute, clock.second ?? 0)
}

/** What the clocks of a zone show at an instant. Throws a RangeError for an unknown zone or no instant. */
export function wallClockInZone(instantMs: number, zone: string): WallClock {
  const reader = clockReaderFor(zone)
  const wholeSecondMs = wholeSecond(instantMs)
  if (Number.isNaN(new Date(wholeSecondMs).getTime())) throw new RangeError('Invalid time value')
  const parts = reader.formatToParts(wholeSecondMs)
  const read = (part: ClockPart) => {
    const text = parts.find(({ type }) => type === part)?.value
    if (!text) throw new MissingClockPartError(part, zone)
    return Number(text)
  }
  const clock = {
    year: read('year'),
    month: read('month'),
    day: read('day'),
    // Some platforms call midnight hour 24 of the day that begins.
    hour: read('hour') % 24,
    minute: read('minute'),
    second: read('second'),
  }
  // The year before 1 AD is written "1" as well, for 1 BC; counting goes on through 0.
  const isBeforeChrist = Math.abs(utcMsOf(clock) - wholeSecondMs) > 2 * DAY_MS
  return isBeforeChrist ? { ...clock, year: 1 - clock.year } : clock
}

/** How far a zone's clocks are ahead of UTC at an instant, in milliseconds. */
export const zoneOffsetAt = (instantMs: number, zone: string): number =>
  utcMsOf(wallClockInZone(instantMs, zone)) - wholeSecond(instantMs)

/**
 * The instant at which a zone's clocks show a date and time. A time that comes twice gives the first;
 * a time that clocks skip counts on from before the change, so 02:30 becomes 03:30.
 */
export function instantAtWallClock(wanted: Omit<WallClock, 'second'>, zone: string): number {
  const asUtc = utcMsOf(wanted)
  const beforeChange = asUtc - zoneOffsetAt(asUtc - DAY_MS, zone)
  const afterChange = asUtc - zoneOffsetAt(asUtc + DAY_MS, zone)
  const shown = [beforeChange, afterChange].filter((candidate) => {
    const clock = wallClockInZone(candidate, zone)
    return (
      clock.year === wanted.year &&
      clock.month === wanted.month &&
      clock.day === wanted.day &&
      clock.hour === wanted.hour &&
      clock.minute === wanted.minute
    )
  })
  return shown.length > 0 ? Math.min(...shown) : beforeChange
}

const wholeSecond = (instantMs: number) => Math.floor(instantMs / 1000) * 1000
