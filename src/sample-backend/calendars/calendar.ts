/*
 * Keeps the connected calendar accounts and their sample events in memory, and answers the calls
 * that list, connect, sync and disconnect them. Connecting takes two steps: the first registers a
 * random state and puts it in the callback address, the second uses that state up and either
 * revives a lapsed account or adds a new one. The scenario chosen at creation decides which
 * accounts exist from the start and which calls refuse. Events are stored as they were made; their
 * people and meetings are brought up to date only when upcoming events are read.
 */
import type {
  Calendar,
  CalendarAccount,
  CalendarConnections,
  CalendarEvent,
} from '@/foundations/api/accountRecords'
import type { Person } from '@/foundations/api/meetingRecords'
import type { CalendarFinish } from '@/foundations/api/operations'

import { clone, type MakeProblem } from '../frame'
import { ACCOUNT_HOLDER } from '../state/sampleCast'
import { pageOrigin } from './browserPage'
import { attendeePerson, personalEvents, workEvents } from './calendarEvents'
import { createPendingSignIns } from './pendingSignIns'

/**
 * Without samples, 'ok' starts with no accounts, just as 'empty' does; the two differ only when
 * samples are asked for.
 */
export const MOCK_CALENDAR_SCENARIOS = [
  'ok',
  'empty',
  'unavailable',
  'reconnect',
  'limit',
  'events_error',
] as const
export type MockCalendarScenario = (typeof MOCK_CALENDAR_SCENARIOS)[number]

export const MOCK_ACCOUNT_LIMIT = 5
export const MOCK_CALLBACK_CODE = 'jiyy-bccs-9ab0'

const PLACEHOLDER_ORIGIN = 'https://sample-calendar.invalid'
const UPCOMING_EVENTS_MAX = 20
const STATE_LENGTH = 40
const STATE_CHARACTERS = 'abcdefghijklmnopqrstuvwxyz0123456789'

type MockCalendarParts = {
  now: () => number
  /** The account's time zone. */
  zone: () => string
  people: ReadonlyMap<string, Person>
  /**
   * Consulted on each read of upcoming events, so a meeting that leaves this map also disappears
   * from the events linked to it.
   */
  meetings: ReadonlyMap<string, unknown>
  changed: () => void
  problem: MakeProblem
}
export type MockCalendar = ReturnType<typeof createMockCalendar>

const { firstName } = ACCOUNT_HOLDER
const numberedAddress = (number: number) => `${firstName.toLowerCase()}${number}@mail.example`

type NewCalendar = { name: string; sync: boolean }
type StoredAccount = { account: CalendarAccount; events: CalendarEvent[] }

/** The calendar accounts the user connected, and what is on them. */
export function createMockCalendar(
  { now, zone, people, meetings, changed, problem }: MockCalendarParts,
  scenario: MockCalendarScenario = 'empty',
  withSamples = false,
) {
  let accounts: StoredAccount[] = []
  const pendingSignIns = createPendingSignIns()
  // Links from event id to meeting id, kept apart from the events so that the stored events stay
  // as they were made.
  const recordedMeetings = new Map<string, string>()
  // One counter serves calendars and accounts and never goes back, so a disconnected account's id
  // is not given out again. An account with three calendars added first gets cal_1 to cal_3 and
  // then cal_acc_4.
  let lastId = 0

  const iso = () => new Date(now()).toISOString()

  // Gives the event as stored, without the links made later by linkMeeting; eventNow is what
  // applies those.
  const eventById = (eventId: string): CalendarEvent | null =>
    accounts.flatMap(({ events }) => events).find(({ id }) => id === eventId) ?? null

  /** An event with what has become of its people and its meeting since it was entered. */
  function eventNow(event: CalendarEvent): CalendarEvent {
    // A link recorded later wins over the meeting the event was made with, and either one counts
    // only while that meeting exists.
    const meetingId = recordedMeetings.get(event.id) ?? event.meetingId
    return {
      ...event,
      meetingId: meetingId !== null && meetings.has(meetingId) ? meetingId : null,
      attendees: event.attendees.map((attendee) => ({
        ...attendee,
        person: attendeePerson(people.get(attendee.person?.id ?? '')),
      })),
    }
  }

  // The first calendar becomes the primary one and its name goes to every sample event, so the
  // tuple type insists on at least one calendar.
  function addAccount(
    email: string,
    newCalendars: [NewCalendar, ...NewCalendar[]],
    status: CalendarAccount['status'] = 'connected',
    eventsOf = personalEvents,
  ): CalendarAccount {
    const calendars = newCalendars.map(({ name, sync }, index): Calendar => ({
      id: `cal_${++lastId}`,
      name,
      primary: index === 0,
      sync,
    }))
    const account: CalendarAccount = {
      id: `cal_acc_${++lastId}`,
      provider: 'google',
      email,
      status,
      lastSyncedAt: iso(),
      calendars,
    }
    // Runs before the new account is stored, so eventById sees only the earlier accounts. A second
    // personal account would repeat evt_lunch; if its account id is cal_acc_4, that event becomes
    // evt_lunch_cal_acc_4 and ids stay unique.
    const events = eventsOf({
      now: now(),
      zone: zone(),
      calendarName: newCalendars[0].name,
      people,
    }).map((event) => (eventById(event.id) ? { ...event, id: `${event.id}_${account.id}` } : event))
    accounts.push({ account, events })
    return account
  }

  function addSampleAccounts() {
    addAccount(
      ACCOUNT_HOLDER.email,
      [
        { name: `${firstName} at ${ACCOUNT_HOLDER.company}`, sync: true },
        { name: 'Team events', sync: true },
        { name: 'Public holidays', sync: false },
      ],
      'connected',
      workEvents,
    )
    addAccount(
      `${firstName.toLowerCase()}@home.example`,
      [
        { name: firstName, sync: true },
        { name: 'Family', sync: false },
      ],
      scenario === 'reconnect' ? 'needs_reconnect' : 'connected',
    )
    if (scenario !== 'limit') return
    // Numbering goes on from the two accounts above, which brings the total to five, the value of
    // MOCK_ACCOUNT_LIMIT.
    for (const number of [3, 4, 5]) {
      addAccount(numberedAddress(number), [{ name: `Extra ${number}`, sync: true }])
    }
  }

  function addPlainAccounts() {
    // The limit scenario fills all five places, reconnect makes two accounts with the second one
    // lapsed, and the others start with none.
    const count = scenario === 'limit' ? MOCK_ACCOUNT_LIMIT : scenario === 'reconnect' ? 2 : 0
    for (let number = 1; number <= count; number++) {
      addAccount(
        numberedAddress(number),
        [{ name: `Calendar ${number}`, sync: true }],
        scenario === 'reconnect' && number === 2 ? 'needs_reconnect' : 'connected',
      )
    }
  }

  // These two scenarios overrule withSamples: they fall through to addPlainAccounts, which adds
  // nothing for them.
  const hasNoAccounts = scenario === 'empty' || scenario === 'unavailable'
  if (withSamples && !hasNoAccounts) addSampleAccounts()
  else addPlainAccounts()

  // Checked when a sign-in starts and again before an account is added, because other sign-ins may
  // have finished in between.
  const refuseAtLimit = () => {
    if (accounts.length >= MOCK_ACCOUNT_LIMIT) {
      throw problem('calendar_account_limit', 'Too many calendar accounts.')
    }
  }

  return {
    list: (): CalendarConnections => ({
      providers: { google: scenario !== 'unavailable', microsoft: false },
      accounts: clone(accounts.map(({ account }) => account)),
    }),

    start(provider: string, platform: string): { url: string } {
      if (provider !== 'google' || scenario === 'unavailable') {
        throw problem('calendar_not_configured', 'This calendar provider is not set up.')
      }
      refuseAtLimit()
      // The prefix tells an iOS sign-in (i) from any other platform (w); the random part makes
      // each state distinct.
      const state = `${platform === 'ios' ? 'i' : 'w'}.${randomText(STATE_LENGTH)}`
      pendingSignIns.add(state)
      const origin = pageOrigin() ?? PLACEHOLDER_ORIGIN
      return { url: `${origin}/oauth/callback?code=${MOCK_CALLBACK_CODE}&state=${state}` }
    },

    finish({ state, code, error }: CalendarFinish): { accountId: string } {
      // Whatever comes of it, a sign-in can be finished only once.
      if (!pendingSignIns.take(state)) {
        throw problem('calendar_state_invalid', 'The sign-in expired or was already used.')
      }
      // An error outranks a code when both are given. The state is already used up here, so after
      // a refusal the user has to start again.
      if (error) throw problem('calendar_access_denied', 'Access was denied.')
      if (!code) throw problem('validation_failed', 'A code or an error is needed.')

      // The first lapsed account takes the sign-in, whatever the code says. No account is added on
      // this path, so the limit is not checked.
      const lapsed = accounts.find(({ account }) => account.status === 'needs_reconnect')?.account
      if (lapsed) {
        lapsed.status = 'connected'
        lapsed.lastSyncedAt = iso()
        changed()
        return { accountId: lapsed.id }
      }

      refuseAtLimit()
      // With two accounts connected the new one is number 3, in its address as well as in its
      // calendar's name.
      const number = accounts.length + 1
      const { id } = addAccount(numberedAddress(number), [
        { name: `${firstName} Extra ${number}`, sync: true },
      ])
      changed()
      return { accountId: id }
    },

    setSync(calendarId: string, sync: boolean): Calendar {
      const calendar = accounts
        .flatMap(({ account }) => account.calendars)
        .find(({ id }) => id === calendarId)
      if (!calendar) throw problem('not_found', 'Calendar not found')
      // This changes the stored calendar itself, while the caller gets a copy that can be altered
      // without touching the store.
      calendar.sync = sync
      changed()
      return { ...calendar }
    },

    disconnect(accountId: string) {
      // An unknown id filters nothing out, which the unchanged length reveals. The events go with
      // the account, since both sit in one entry.
      const remaining = accounts.filter(({ account }) => account.id !== accountId)
      if (remaining.length === accounts.length) {
        throw problem('not_found', 'Calendar account not found')
      }
      accounts = remaining
      changed()
    },

    refresh() {
      if (accounts.length === 0) throw problem('not_found', 'No calendar is connected.')
      for (const { account } of accounts) {
        // A lapsed account keeps its old sync time until a finished sign-in revives it.
        if (account.status === 'connected') account.lastSyncedAt = iso()
      }
    },

    upcoming(): { events: CalendarEvent[] } {
      if (scenario === 'events_error') {
        throw problem('service_unavailable', 'The calendar is busy.')
      }
      // Events name their calendar rather than carry its id, so they are matched only within their
      // own account. A meeting in progress still counts, as the end is compared with now; one that
      // ends exactly now does not.
      const events = accounts
        .filter(({ account }) => account.status === 'connected')
        .flatMap(({ account, events }) => {
          const synced = account.calendars.filter(({ sync }) => sync).map(({ name }) => name)
          return events.filter(({ calendarName }) => synced.includes(calendarName))
        })
        .filter(({ endsAt }) => Date.parse(endsAt) > now())
        .map(eventNow)
        .sort((a, b) => Date.parse(a.startsAt) - Date.parse(b.startsAt))
      // The cut comes after the sort, so the twenty that remain are the ones that start earliest.
      return { events: clone(events.slice(0, UPCOMING_EVENTS_MAX)) }
    },

    eventById,

    // Neither id is checked here; a meeting that does not exist reads as null in eventNow. Linking
    // an event again replaces its earlier link.
    linkMeeting(eventId: string, meetingId: string) {
      recordedMeetings.set(eventId, meetingId)
      changed()
    },
  }
}

const randomText = (length: number) =>
  Array.from(
    { length },
    () => STATE_CHARACTERS[Math.floor(Math.random() * STATE_CHARACTERS.length)],
  ).join('')
