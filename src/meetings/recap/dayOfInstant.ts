import { type Instant, relativeDayInZone } from '@/foundations/time/calendarDates'
import { readInstant } from '@/foundations/time/readInstant'

/** The day word of an instant; `field` names it in the log when it cannot be read. */
export const dayOfInstant = (
  instant: Instant,
  zone: string,
  now: Instant,
  field: string,
): string | null => readInstant(`[recap] ${field}`, () => relativeDayInZone(instant, zone, now))
