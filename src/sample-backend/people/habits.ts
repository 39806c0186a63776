/*
 * Keeps the rhythm fields of people current, takes changes to them, and gathers what Today shows.
 * The methods change the person objects in the shared people map in place, and the due date is
 * worked out again whenever a contact, an archive state or a rhythm changes. Promises are left to
 * the promise book, and prompts set aside are held in a map private to each createMockHabits call.
 * Today checks its date, syncs the promises and then hands all of it to buildToday.
 */
import { LIMITS } from '@/contracts/limits'
import {
  RHYTHM_SNOOZE_DAYS,
  rhythmDueAtFor,
  startOfLocalDayAfter,
  suggestRhythm,
} from '@/contracts/rhythm'
import { CalendarDate } from '@/contracts/time/calendarDate'
import { calendarDateInZone } from '@/contracts/time/localTimes'
import { FOLLOWUP_SKIP_PROMPTS } from '@/contracts/todayTiming'
import { REACH_OUT_CHANNELS } from '@/contracts/values/enums'
import type {
  Person,
  PersonDetail,
  ReachOutChannel,
  Reminder,
  TodayPayload,
} from '@/foundations/api/meetingRecords'
import type { PersonChanges, SkippedPrompt } from '@/foundations/api/operations'

import type { MakeProblem, NewPersonEvent } from '../frame'
import { createPromiseBook, meetingTime, type HabitsMeetingEntry } from './promiseBook'
import { asDate, buildToday, type SkipMarks } from './todayLists'

const LINE_MAX = 120
const NOTES_MAX = 2000

type MockHabitsParts = {
  /**
   * Milliseconds since the epoch, asked for anew on each use so that a moving clock is followed.
   */
  now: () => number
  /** The account's time zone. */
  zone: () => string
  /**
   * Read-only as a map: people are not added or removed here, but their fields are written.
   */
  people: ReadonlyMap<string, Person>
  /** Every meeting, brought up to date. */
  meetings: () => Iterable<HabitsMeetingEntry>
  reminders: () => Iterable<Reminder>
  newId: (prefix: string) => string
  addEvent: (event: NewPersonEvent) => void
  problem: MakeProblem
}
export type MockHabits = ReturnType<typeof createMockHabits>

/** Everything about staying in touch: rhythms, promises and what Today shows. */
export function createMockHabits(parts: MockHabitsParts) {
  const { now, zone, people, problem } = parts
  const promises = createPromiseBook(parts)
  const skipMarks = new Map<string, SkipMarks>()
  // Gives empty marks for a meeting without any, and does not store them.
  const marksOf = (meetingId: string): SkipMarks =>
    skipMarks.get(meetingId) ?? { skippedAt: null, nextStepSkippedAt: null }

  const iso = () => new Date(now()).toISOString()

  const requirePerson = (personId: string): Person => {
    const person = people.get(personId)
    if (!person) throw problem('not_found', `Person ${personId} not found`)
    return person
  }

  // Counts every meeting that lists the person, whatever its kind, and derives the rhythm from
  // their times.
  const suggestedRhythm = (personId: string): number =>
    suggestRhythm(
      [...parts.meetings()]
        .filter(({ meeting }) => meeting.people.some(({ id }) => id === personId))
        .map((entry) => new Date(meetingTime(entry))),
    )

  // Overwrites rhythmDueAt from the rhythm, the last contact and the archive state. A snoozed date
  // is not among the inputs, so calling this ends a snooze.
  const renewDueDate = (person: Person) => {
    const { rhythmDays } = person
    const contacts = {
      rhythmDays,
      lastContactAt: asDate(person.lastContactAt),
      archivedAt: asDate(person.archivedAt),
    }
    person.rhythmDueAt = rhythmDueAtFor(contacts, new Date(now()), zone())?.toISOString() ?? null
  }

  // Throws before updatePerson has written anything, so a refused patch leaves the person
  // untouched.
  function checkPatch(patch: PersonChanges) {
    const invalid = (message: string) => problem('validation_failed', message)
    // Also true for an empty object, and for one whose keys are all undefined.
    if (Object.values(patch).every((value) => value === undefined)) {
      throw invalid('At least one field is required')
    }
    const { rhythmDaysMin, rhythmDaysMax } = LIMITS
    const days = patch.rhythmDays
    if (
      days != null &&
      !(Number.isInteger(days) && days >= rhythmDaysMin && days <= rhythmDaysMax)
    ) {
      throw invalid(`rhythmDays must be ${rhythmDaysMin} to ${rhythmDaysMax}`)
    }
    for (const field of ['displayName', 'company', 'role', 'notes'] as const) {
      const length = patch[field]?.trim().length
      const max = field === 'notes' ? NOTES_MAX : LINE_MAX
      // Lengths are taken after trimming, so a blank text counts as 0 and is refused. Null and
      // undefined have no length and pass through the fallback of 1. A role of 120 characters is
      // accepted and one of 121 is not.
      if (length === 0 || (length ?? 1) > max) throw invalid(`Invalid ${field}`)
    }
  }

  return {
    sync: promises.sync,
    listPromises: promises.list,
    updatePromise: promises.update,
    suggestedRhythm,

    /** The last contact of a person has moved. */
    touched: renewDueDate,

    // Returns a shallow copy with the suggestion added; the updating methods return the stored
    // person itself.
    personDetail: (personId: string): PersonDetail => ({
      ...requirePerson(personId),
      suggestedRhythmDays: suggestedRhythm(personId),
    }),

    updatePerson(personId: string, patch: PersonChanges): Person {
      const person = requirePerson(personId)
      checkPatch(patch)

      // A name cannot be cleared: null is ignored here, whereas for the fields below null clears
      // and undefined leaves them alone.
      if (patch.displayName != null) person.displayName = patch.displayName.trim()
      for (const field of ['company', 'role', 'notes'] as const) {
        const text = patch[field]
        if (text !== undefined) person[field] = text?.trim() ?? null
      }
      for (const field of ['email', 'phone', 'linkedinUrl'] as const) {
        const text = patch[field]
        if (text !== undefined) person[field] = text
      }
      if (patch.archived !== undefined) {
        // Archiving someone already archived keeps the first archive time.
        person.archivedAt = patch.archived ? (person.archivedAt ?? iso()) : null
        renewDueDate(person)
      }
      // Sending the same rhythm again does nothing, so it does not end a snooze.
      if (patch.rhythmDays !== undefined && patch.rhythmDays !== person.rhythmDays) {
        person.rhythmDays = patch.rhythmDays
        renewDueDate(person)
      }
      if (patch.priority !== undefined) {
        person.priority = patch.priority
        // Nobody stays close by being marked; a priority person is also kept in touch with.
        if (patch.priority && person.rhythmDays === null) {
          person.rhythmDays = suggestedRhythm(personId)
          renewDueDate(person)
        }
      }
      person.updatedAt = iso()
      return person
    },

    snoozeRhythm(personId: string, days: number): Person {
      const person = requirePerson(personId)
      if (!RHYTHM_SNOOZE_DAYS.some((allowed) => allowed === days)) {
        throw problem('validation_failed', 'days must be 14 or 30')
      }
      if (person.rhythmDays === null || person.archivedAt !== null) {
        throw problem('invalid_state', 'Only a person with a rhythm can be snoozed')
      }
      // Moves just the due date and leaves lastContactAt alone. Any later renewDueDate replaces
      // it.
      person.rhythmDueAt = startOfLocalDayAfter(new Date(now()), days, zone()).toISOString()
      person.updatedAt = iso()
      return person
    },

    logReachOut(personId: string, channel: ReachOutChannel): Person {
      const person = requirePerson(personId)
      if (!REACH_OUT_CHANNELS.includes(channel)) {
        throw problem('validation_failed', 'Unknown channel')
      }
      const at = iso()
      parts.addEvent({ personId, kind: 'reached_out', occurredAt: at, details: { channel } })
      // The last contact moves only forward; a later one already stored is kept, though the event
      // is still added.
      if (person.lastContactAt === null || Date.parse(person.lastContactAt) < Date.parse(at)) {
        person.lastContactAt = at
      }
      // Must follow the step above, because the due date is counted from lastContactAt.
      renewDueDate(person)
      person.updatedAt = at
      return person
    },

    /** Remembers that the user set a prompt of Today aside. */
    skip(meetingId: string, prompt: SkippedPrompt): null {
      if (!FOLLOWUP_SKIP_PROMPTS.includes(prompt)) {
        throw problem('validation_failed', 'Unknown prompt')
      }
      const entry = [...parts.meetings()].find(({ meeting }) => meeting.id === meetingId)
      if (!entry?.followup) throw problem('not_found', 'Follow-up not found')
      const mark = prompt === 'followup' ? 'skippedAt' : 'nextStepSkippedAt'
      const marks = marksOf(meetingId)
      // Keeps the other prompt's mark, and the first time if this prompt was set aside before.
      skipMarks.set(meetingId, { ...marks, [mark]: marks[mark] ?? iso() })
      return null
    },

    today(rawDate: string): TodayPayload {
      const parsed = CalendarDate.parse(rawDate)
      if (!parsed.ok) {
        throw problem('validation_failed', 'today must be a real YYYY-MM-DD date')
      }
      const date = parsed.value
      const dateInZone = calendarDateInZone(new Date(now()), zone())
      // One day either way is allowed, as the device may be in another zone than the account.
      if (Math.abs(CalendarDate.daysBetween(dateInZone, date)) > 1) {
        throw problem('validation_failed', 'today is too far from the date in your time zone')
      }
      // Has to run before promises.open() below, so that the open promises reflect the current
      // recaps.
      promises.sync()
      return buildToday({
        date,
        zone: zone(),
        people,
        meetings: [...parts.meetings()],
        reminders: [...parts.reminders()],
        openPromises: promises.open(),
        skipMarks: marksOf,
        suggestedRhythm,
      })
    },
  }
}
