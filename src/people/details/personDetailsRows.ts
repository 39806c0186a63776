import type { Person } from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { readDay } from '@/foundations/words/readDay'
import { type ContactAction, type ContactKind, contactActions } from '@/ui/handoff/contactActions'

export type DetailRow = { label: string; value: string; action?: ContactAction }

/** What is known of a person, as far as `lastMetAt`, which the brief shows, does not say it already. */
export function personDetailsRows(
  person: Person,
  zone: string,
  now: Date,
  lastMetAt: string | null = null,
): DetailRow[] {
  const actions = contactActions(person)
  const actionOf = (kind: ContactKind) => actions.find((action) => action.kind === kind)
  const details = [
    { label: 'Company', value: person.company },
    { label: 'Role', value: person.role },
    { label: 'Email', value: person.email, action: actionOf('email') },
    { label: 'Phone', value: person.phone, action: actionOf('call') },
    { label: 'LinkedIn', value: person.linkedinUrl, action: actionOf('linkedin') },
    { label: 'Notes', value: person.notes },
  ].flatMap(({ value, ...row }) => (value?.trim() ? [{ ...row, value: value.trim() }] : []))

  const { createdAt, lastContactAt } = person
  const sharedBack = person.source === 'share_back'
  // "Added today" alone tells nobody anything.
  if (details.length === 0 && !lastContactAt && !sharedBack) return []

  const added = readDay('createdAt', createdAt, zone, now)
  const lastContact = lastContactAt && readDay('lastContactAt', lastContactAt, zone, now)
  const isNews = lastContact && isLaterDay(lastContactAt, lastMetAt, zone)
  return [
    ...details,
    ...row(
      'Added',
      sharedBack ? ['Shared their details with you', added].filter(Boolean).join(' · ') : added,
    ),
    ...row('Last contact', isNews ? lastContact : null),
  ]
}

const row = (label: string, value: string | null): DetailRow[] => (value ? [{ label, value }] : [])

const isLaterDay = (instant: string, than: string | null, zone: string): boolean =>
  !than || calendarDateInZone(instant, zone) > calendarDateInZone(than, zone)
