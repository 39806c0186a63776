import type { PersonListItem } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { calendarDateInZone, daysBetweenDates } from '@/foundations/time/calendarDates'
import { monthName, monthTitle } from '@/foundations/time/monthGrid'
import { rememberDays } from '@/foundations/time/rememberDays'

export type PeopleListEntry =
  | { kind: 'heading'; key: string; label: string }
  | { kind: 'person'; key: string; person: PersonListItem }

const NOT_MET_YET = 'Not met yet'

/**
 * The people under headings that say how long ago the last contact was. The order is the backend's, so
 * a heading stands above each run and can come again further down.
 */
export function peopleListItems(
  people: readonly PersonListItem[],
  zone: string,
  now: Date,
): PeopleListEntry[] {
  const today = calendarDateInZone(now, zone)
  const entries: PeopleListEntry[] = []
  let current: string | null = null
  for (const person of people) {
    const day = contactDay(person, zone)
    const label = day ? contactHeading(day, today) : NOT_MET_YET
    if (label !== current) {
      entries.push({ kind: 'heading', key: `heading:${label}:${entries.length}`, label })
      current = label
    }
    entries.push({ kind: 'person', key: person.id, person })
  }
  return entries
}

const contactDay = rememberDays(({ lastContactAt }: PersonListItem, zone) => {
  if (!lastContactAt) return null
  try {
    return calendarDateInZone(lastContactAt, zone)
  } catch (error) {
    console.warn(`[people] lastContactAt could not be read as a day: ${describeError(error)}`)
    return null
  }
})

/** Both are calendar dates. */
export function contactHeading(day: string, today: string): string {
  const daysAgo = daysBetweenDates(day, today)
  if (daysAgo <= 0) return 'Today'
  if (daysAgo === 1) return 'Yesterday'
  if (daysAgo < 7) return 'Previous 7 days'
  if (daysAgo < 30) return 'Previous 30 days'
  const [year, month] = [Number(day.slice(0, 4)), Number(day.slice(5, 7))]
  return day.slice(0, 4) === today.slice(0, 4) ? monthName(month) : monthTitle(year, month)
}
