import { describeError } from '@/foundations/errors/errorTexts'
import { type Instant, relativeDayInZone } from '@/foundations/time/calendarDates'

/** The day word of an instant; one that cannot be read is left out of the text, not the text itself. */
export function readDay(what: string, instant: Instant, zone: string, now: Date): string | null {
  try {
    return relativeDayInZone(instant, zone, now)
  } catch (error) {
    console.warn(`[people] ${what} could not be read as a day: ${describeError(error)}`)
    return null
  }
}
