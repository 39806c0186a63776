import {
  addDaysToDate,
  calendarDateInZone,
  localDateTimeToInstant,
} from '@/foundations/time/calendarDates'

export type SampleTime = ReturnType<typeof createSampleTime>

export const atHour = (date: string, hour: number, zone: string) =>
  localDateTimeToInstant(date, `${String(hour).padStart(2, '0')}:00`, zone).getTime()

/** Places the sample around the moment of its making, so that Today always reads the same way. */
export function createSampleTime(now: number, zone: string) {
  const today = calendarDateInZone(new Date(now).toISOString(), zone)
  const lastWholeHour = Math.max(
    ...Array.from({ length: 24 }, (_, hour) => atHour(today, hour, zone)).filter(
      (instant) => instant <= now,
    ),
  )

  return {
    now: new Date(now).toISOString(),
    today,
    inDays: (days: number) => addDaysToDate(today, days),

    /**
     * A whole hour of an earlier day, or of today. Early in the morning today's hours still lie ahead:
     * they are squeezed between the last whole hour and now, and so keep their order.
     */
    daysAgo(days: number, hour: number): string {
      const instant = atHour(addDaysToDate(today, -days), hour, zone)
      const past = instant <= now ? instant : lastWholeHour + ((now - lastWholeHour) * hour) / 24
      return new Date(past).toISOString()
    },

    /** The next date of a weekday (0 is Sunday), a week ahead when today is one. */
    next(weekday: number): string {
      const todaysWeekday = new Date(`${today}T12:00:00Z`).getUTCDay()
      return addDaysToDate(today, ((weekday - todaysWeekday + 6) % 7) + 1)
    },
  }
}
