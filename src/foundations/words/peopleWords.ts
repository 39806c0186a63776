import type { PersonListItem } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import {
  calendarDaysBetween,
  dayMonth,
  parseIsoDate,
  weekdayShort,
} from '@/foundations/time/calendarDates'
import { deviceTimeZone, isKnownTimeZone } from '@/foundations/time/timeZones'

import { meetingSourceLabel, meetingStatusWords } from './meetingWords'
import { readDay } from './readDay'

export const firstName = (name: string): string => name.trim().split(/\s+/)[0] ?? ''

/** "Role · Company", or what there is of it. */
export function personHeadline(person: {
  role?: string | null
  company?: string | null
}): string | null {
  return [person.role?.trim(), person.company?.trim()].filter(Boolean).join(' · ') || null
}

const refusedZones = new Set<string>()

/** The zone to show days in: the account's, or this device's when the account's is unknown here. */
export function resolveTimeZone(
  zone: string | null | undefined,
  deviceZone: () => string = deviceTimeZone,
): string {
  if (!zone) return deviceZone()
  if (isKnownTimeZone(zone)) return zone
  if (!refusedZones.has(zone)) {
    refusedZones.add(zone)
    console.warn(
      `[people] User.timezone "${zone}" is not known to this device; showing days in the device zone`,
    )
  }
  return deviceZone()
}

/** When the two last met and what came of it, or since when the person is there. */
export function describeLastContact(person: PersonListItem, zone: string, now: Date): string {
  const meeting = person.latestMeeting
  if (!meeting) {
    if (person.source === 'share_back') return 'Shared details back · no meeting yet'
    const day = readDay('createdAt', person.createdAt, zone, now)
    return `${day ? `Added ${day}` : 'Added'} · no meeting yet`
  }
  const day = meeting.startedAt && readDay('latestMeeting.startedAt', meeting.startedAt, zone, now)
  const isInPerson = meeting.source === 'in_person'
  const label = isInPerson ? 'Met' : meetingSourceLabel(meeting.source)
  const lead = day ? `${label}${isInPerson ? ' ' : ' · '}${day}` : label
  return `${lead} · ${whatCameOfIt(person, meeting, zone, now)}`
}

function whatCameOfIt(
  person: PersonListItem,
  meeting: NonNullable<PersonListItem['latestMeeting']>,
  zone: string,
  now: Date,
): string {
  if (meeting.status !== 'ready') return meetingStatusWords(meeting.status)
  if (person.nextReminder) {
    const day = readDay('nextReminder.dueAt', person.nextReminder.dueAt, zone, now)
    return day ? `reminder ${day}` : 'reminder'
  }
  const context = meeting.source === 'in_person' ? meeting.context?.trim() : ''
  return context || meetingStatusWords('ready')
}

export type DueOn = { label: string; timing: 'overdue' | 'today' | 'this_week' | 'later' }

/** A due date as this device counts days. */
export function describeDueOn(dueOn: string, today: Date): DueOn {
  let due: Date
  try {
    due = parseIsoDate(dueOn)
  } catch (error) {
    console.warn(`[people] dueOn is not a date: ${describeError(error)}`)
    return { label: dueOn, timing: 'later' }
  }
  const days = calendarDaysBetween(today, due)
  if (days < 0) return { label: 'overdue', timing: 'overdue' }
  if (days === 0) return { label: 'today', timing: 'today' }
  if (days <= 6) return { label: weekdayShort(due), timing: 'this_week' }
  return { label: dayMonth(due, today), timing: 'later' }
}
