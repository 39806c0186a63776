import { MINUTE_MS } from '@/contracts/time/spans'
import type { CalendarEvent } from '@/foundations/api/accountRecords'
import {
  calendarDateInZone,
  dateLabel,
  daysBetweenDates,
  localDateTimeToInstant,
  timeInZone,
} from '@/foundations/time/calendarDates'

/** An event that starts within so many minutes is told in minutes. */
export const SOON_MINUTES = 60
export const EVENTS_SHOWN = 3
export const PEOPLE_SHOWN = 3

type EventTimes = Pick<CalendarEvent, 'startsAt' | 'endsAt' | 'allDay'>

/** What still runs, what comes, and the whole days last; each by its start. */
export function orderEvents<Event extends EventTimes>(
  events: readonly Event[],
  now: Date,
  zone: string,
): Event[] {
  const rankOf = ({ allDay, startsAt }: Event) =>
    allDay ? 2 : Date.parse(startsAt) <= now.getTime() ? 0 : 1
  return events
    .filter((event) => instantOf(event, event.endsAt, zone) > now.getTime())
    .sort(
      (one, other) =>
        rankOf(one) - rankOf(other) || Date.parse(one.startsAt) - Date.parse(other.startsAt),
    )
}

/**
 * A calendar may write a whole day as a day of UTC. West of there that would begin the evening before,
 * so it is taken for the same date where the user is.
 */
function instantOf({ allDay }: EventTimes, instant: string, zone: string): number {
  const milliseconds = Date.parse(instant)
  if (!allDay || !(milliseconds % (24 * 60 * MINUTE_MS) === 0)) return milliseconds
  const date = new Date(milliseconds).toISOString().slice(0, 10)
  return localDateTimeToInstant(date, '00:00', zone).getTime()
}

export type InvitedItem = { key: string; label: string; personId: string | null }

export function invitedItems({
  attendees,
  moreAttendees,
}: Pick<CalendarEvent, 'attendees' | 'moreAttendees'>): { shown: InvitedItem[]; more: number } {
  return {
    shown: attendees.slice(0, PEOPLE_SHOWN).map(({ email, name, person }) => ({
      key: email,
      label: person?.displayName ?? name ?? email,
      personId: person?.id ?? null,
    })),
    more: Math.max(0, attendees.length - PEOPLE_SHOWN) + moreAttendees,
  }
}

/** When an event is, in as few words as the moment allows. */
export function eventTimeLabel(event: EventTimes, zone: string, now: Date): string {
  const start = new Date(instantOf(event, event.startsAt, zone))
  const today = calendarDateInZone(now, zone)
  const day = calendarDateInZone(start, zone)
  const days = daysBetweenDates(today, day)

  if (event.allDay) {
    if (days <= 0) return 'All day'
    return days === 1 ? 'Tomorrow, all day' : `${dateLabel(day, today)}, all day`
  }
  const end = new Date(event.endsAt)
  if (start <= now && now < end) return 'Now'
  const minutes = Math.ceil((start.getTime() - now.getTime()) / MINUTE_MS)
  if (days === 0 && minutes >= 1 && minutes <= SOON_MINUTES) return `in ${minutes} min`
  const from = twelveHourTime(start, zone)
  if (days === 1) return `Tomorrow ${from}`
  if (days >= 2) return `${dateLabel(day, today)} ${from}`
  return `${from} – ${twelveHourTime(end, zone)}`
}

function twelveHourTime(instant: Date, zone: string): string {
  const [hour = '', minute] = timeInZone(instant, zone).split(':')
  return `${Number(hour) % 12 || 12}:${minute} ${Number(hour) < 12 ? 'AM' : 'PM'}`
}
