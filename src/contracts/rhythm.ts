import { CalendarDate } from './time/calendarDate'
import { calendarDateInZone, isValidDate, startOfDayInZone, type ZoneName } from './time/localTimes'
import { DAY_MS } from './time/spans'

/** The rhythms, in days, that are suggested for keeping in touch. */
export const RHYTHM_PRESETS = [30, 60, 90, 180, 365] as const
export const DEFAULT_RHYTHM_DAYS = 90
export const RHYTHM_SNOOZE_DAYS = [14, 30] as const

/** What keeping in touch with a person goes by. */
export type RhythmState = {
  /** Never moves back. */
  readonly lastContactAt: Date | null
  readonly rhythmDays: number | null
  /** Always a midnight in the user's zone; null without a rhythm and while archived. */
  readonly rhythmDueAt: Date | null
  readonly archivedAt: Date | null
}

/** Midnight of the day that lies so many days after an instant's own day, as the zone counts days. */
export const startOfLocalDayAfter = (instant: Date, days: number, zone: ZoneName): Date =>
  startOfDayInZone(CalendarDate.addDays(calendarDateInZone(instant, zone), days), zone)

/** When contact is next due; null without a rhythm and while archived. */
export const rhythmDueAtFor = (
  person: Omit<RhythmState, 'rhythmDueAt'>,
  now: Date,
  zone: ZoneName,
): Date | null =>
  person.rhythmDays === null || person.archivedAt
    ? null
    : startOfLocalDayAfter(person.lastContactAt ?? now, person.rhythmDays, zone)

export const isGoneQuiet = (
  person: Pick<RhythmState, 'archivedAt' | 'rhythmDueAt'>,
  at: Date,
): boolean => person.archivedAt === null && person.rhythmDueAt !== null && person.rhythmDueAt < at

/** The preset closest to how often two people have met so far. */
export function suggestRhythm(meetingTimes: readonly Date[]): number {
  const times = meetingTimes
    .filter(isValidDate)
    .map((time) => time.getTime())
    .sort((a, b) => a - b)
  const gaps = times
    .slice(1)
    .map((time, index) => (time - (times[index] ?? time)) / DAY_MS)
    .sort((a, b) => a - b)
  const lower = gaps[Math.floor((gaps.length - 1) / 2)]
  const upper = gaps[Math.floor(gaps.length / 2)]
  if (lower === undefined || upper === undefined) return DEFAULT_RHYTHM_DAYS
  const median = (lower + upper) / 2
  return RHYTHM_PRESETS.reduce<number>(
    (best, preset) => (Math.abs(preset - median) < Math.abs(best - median) ? preset : best),
    RHYTHM_PRESETS[0],
  )
}
