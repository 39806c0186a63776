import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { calendarDateInZone, daysBetweenDates } from '@/foundations/time/calendarDates'
import { monthName } from '@/foundations/time/monthGrid'
import { rememberDays } from '@/foundations/time/rememberDays'

import { readMeetingTime } from './readMeetingTime'

const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

export type MeetingListEntry =
  | { kind: 'day'; key: string; label: string }
  | { kind: 'meeting'; key: string; meeting: MeetingListItem }

/** "Today", "Yesterday", "Tuesday, 4 March"; with the year when it is not today's. */
export function dayHeading(date: string, today: string): string {
  const days = daysBetweenDates(today, date)
  if (days === 0) return 'Today'
  if (days === -1) return 'Yesterday'
  if (days === 1) return 'Tomorrow'
  const day = new Date(`${date}T00:00Z`)
  const text = `${WEEKDAYS[day.getUTCDay()]}, ${day.getUTCDate()} ${monthName(day.getUTCMonth() + 1)}`
  const year = date.slice(0, 4)
  return year === today.slice(0, 4) ? text : `${text} ${year}`
}

/**
 * The meetings under the headings of their days, in the order given. A recording that was uploaded late
 * stands among newer ones, so a day can have more than one heading.
 */
export function meetingDayGroups(
  meetings: readonly MeetingListItem[],
  zone: string,
  now: Date,
): MeetingListEntry[] {
  const today = calendarDateInZone(now, zone)
  const entries: MeetingListEntry[] = []
  let group: string | undefined
  for (const meeting of meetings) {
    const day = dayOf(meeting, zone)
    const next = day ?? 'unknown'
    if (next !== group) {
      const label = day ? dayHeading(day, today) : 'Undated'
      entries.push({ kind: 'day', key: `day:${next}:${entries.length}`, label })
      group = next
    }
    entries.push({ kind: 'meeting', key: meeting.id, meeting })
  }
  return entries
}

const dayOf = rememberDays((meeting: MeetingListItem, zone) =>
  readMeetingTime(meeting.startedAt ?? meeting.createdAt, (instant) =>
    calendarDateInZone(instant, zone),
  ),
)
