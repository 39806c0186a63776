/*
 * Makes the sample events that a newly added account starts with, placed around the given instant
 * so that they look current whenever the sample runs. Both event lists pass through one builder
 * that fills in the defaults and the calendar name. Attendees are matched to the known people
 * where possible and otherwise keep the name and address from the cast.
 */
import { startOfLocalDayAfter } from '@/contracts/rhythm'
import { HOUR_MS, MINUTE_MS } from '@/contracts/time/spans'
import type { CalendarAttendee, CalendarEvent } from '@/foundations/api/accountRecords'
import type { Person } from '@/foundations/api/meetingRecords'

import { SAMPLE_CAST } from '../state/sampleCast'

type EventsInput = {
  now: number
  zone: string
  /** The account's main calendar, which holds every sample event. */
  calendarName: string
  people: ReadonlyMap<string, Person>
}

type NewEvent = Pick<CalendarEvent, 'id' | 'title'> &
  Partial<CalendarEvent> & { from: number; to: number }

/**
 * The given fields are spread last and so override the defaults. The from and to instants are
 * taken out first, because they become startsAt and endsAt and must not end up in the event
 * themselves.
 */
const eventFor =
  (calendarName: string) =>
  ({ from, to, ...event }: NewEvent): CalendarEvent => ({
    provider: 'google',
    calendarName,
    startsAt: new Date(from).toISOString(),
    endsAt: new Date(to).toISOString(),
    allDay: false,
    joinUrl: null,
    location: null,
    attendees: [],
    moreAttendees: 0,
    meetingId: null,
    ...event,
  })

const guest = (name: string | null, email: string): CalendarAttendee => ({
  name,
  email,
  person: null,
})

/**
 * The zone decides where a day begins: 0 gives the start of today there and 1 the start of
 * tomorrow, both in milliseconds.
 */
const dayStart = (now: number, zone: string, days: number) =>
  startOfLocalDayAfter(new Date(now), days, zone).getTime()

export function personalEvents({ now, zone, calendarName }: EventsInput): CalendarEvent[] {
  const event = eventFor(calendarName)
  const tomorrow = dayStart(now, zone, 1)
  return [
    event({
      id: 'evt_lunch',
      title: 'Lunch with Hana',
      from: now + 300 * MINUTE_MS,
      to: now + 360 * MINUTE_MS,
      location: 'Kedai Lina',
      attendees: [guest('Hana Idris', 'hana@mail.example')],
    }),
    event({
      id: 'evt_dentist',
      title: null,
      from: tomorrow + 10 * HOUR_MS,
      to: tomorrow + 10 * HOUR_MS + 45 * MINUTE_MS,
    }),
  ]
}

export function workEvents({ now, zone, calendarName, people }: EventsInput): CalendarEvent[] {
  const event = eventFor(calendarName)
  // The all-day offsite runs from here to the start of tomorrow, so it counts as upcoming until
  // the account's own day is over.
  const today = dayStart(now, zone, 0)
  const tomorrow = dayStart(now, zone, 1)
  const { meetupProspect, fleetContact } = SAMPLE_CAST
  // Undefined when the map lacks this person; the intro call then takes its attendee from the cast
  // and has no meeting.
  const fleetPerson = people.get(fleetContact.id)

  // The stand-up began ten minutes ago and the intro call twenty, so both are in progress and
  // still upcoming. The planning workshop lists six guests and counts 19 more, 25 in all.
  return [
    event({
      id: 'evt_standup',
      title: 'Team stand-up',
      from: now - 10 * MINUTE_MS,
      to: now + 20 * MINUTE_MS,
      joinUrl: 'https://meet.example/stand-up',
      attendees: [guest('Hakim Zain', 'hakim@kestu.example'), guest(null, 'mei@kestu.example')],
    }),
    event({
      id: 'evt_demo',
      title: `Product demo with ${meetupProspect.displayName}`,
      from: now + 20 * MINUTE_MS,
      to: now + 80 * MINUTE_MS,
      joinUrl: 'https://meet.example/demo',
      attendees: [attendeeOf(people.get(meetupProspect.id), meetupProspect)],
    }),
    event({
      id: 'evt_planning',
      title: 'Quarterly planning workshop',
      from: now + 240 * MINUTE_MS,
      to: now + 330 * MINUTE_MS,
      location: 'Meeting room 2',
      attendees: [1, 2, 3, 4, 5, 6].map((number) =>
        guest(`Guest ${number}`, `guest${number}@kestu.example`),
      ),
      moreAttendees: 19,
    }),
    event({
      id: 'evt_recorded',
      title: `Intro call with ${fleetContact.displayName}`,
      from: now - 20 * MINUTE_MS,
      to: now + 40 * MINUTE_MS,
      joinUrl: 'https://meet.example/intro',
      attendees: [attendeeOf(fleetPerson, fleetContact)],
      // An account without the sample people has not met him.
      meetingId: fleetPerson ? fleetContact.meetingId : null,
    }),
    event({ id: 'evt_offsite', title: 'Company offsite', from: today, to: tomorrow, allDay: true }),
    event({
      id: 'evt_review',
      title: 'Customer review',
      from: tomorrow + 15 * HOUR_MS,
      to: tomorrow + 16 * HOUR_MS,
      joinUrl: 'https://meet.example/review',
      attendees: [guest('Suresh Pillai', 'suresh@mail.example')],
    }),
  ]
}

/**
 * A known person's current name and address win over those of the cast, which step in when the map
 * has no such person.
 */
const attendeeOf = (
  person: Person | undefined,
  fallback: { displayName: string; email: string },
): CalendarAttendee => ({
  name: person?.displayName ?? fallback.displayName,
  email: person?.email ?? fallback.email,
  person: attendeePerson(person),
})

/**
 * Copies just the three fields an attendee shows. The calendar calls it again on each read, so a
 * renamed person appears under the new name and a removed one turns into null.
 */
export const attendeePerson = (person: Person | undefined): CalendarAttendee['person'] =>
  person ? { id: person.id, displayName: person.displayName, company: person.company } : null
