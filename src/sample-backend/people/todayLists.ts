/*
 * Builds the lists of the Today page for one date and time zone from data handed in by the caller.
 * Each section filters its records by shared timing rules, orders them, cuts them to the same
 * maximum and shapes the rows. Nothing is stored and the input is not changed: the arrays are
 * copied before sorting. The sections do not depend on one another, so a person or meeting may
 * show up in several.
 */
import { LIMITS } from '@/contracts/limits'
import { isGoneQuiet } from '@/contracts/rhythm'
import {
  isMetRecently,
  isOverdueMine,
  needsNextStep,
  orderGoneQuiet,
  promisesForToday,
  startOfDaysAgo,
  todayWindow,
} from '@/contracts/todayTiming'
import type {
  MetItem,
  NextStepItem,
  NoNextStepItem,
  Person,
  PersonSummary,
  OpenPromiseItem,
  QuietItem,
  Reminder,
  TodayPayload,
} from '@/foundations/api/meetingRecords'

import {
  meetingTime,
  promiseRecord,
  type HabitsMeetingEntry,
  type StoredPromise,
} from './promiseBook'

/**
 * The cap for the counts on a quiet person's row, applied to both directions together.
 */
const OPEN_PROMISES_COUNTED = 20

/** When the user set aside a prompt that Today shows for a meeting. */
export type SkipMarks = { skippedAt: string | null; nextStepSkippedAt: string | null }

type TodayInput = {
  date: string
  zone: string
  people: ReadonlyMap<string, Person>
  meetings: readonly HabitsMeetingEntry[]
  reminders: readonly Reminder[]
  openPromises: readonly StoredPromise[]
  /**
   * Called with a meeting's id to learn which of its prompts were set aside; the two marks belong
   * to different sections.
   */
  skipMarks: (meetingId: string) => SkipMarks
  suggestedRhythm: (personId: string) => number
}

export function buildToday(input: TodayInput): TodayPayload {
  return {
    date: input.date,
    met: metItems(input),
    nextSteps: nextStepItems(input),
    promises: promiseItems(input),
    noNextStep: noNextStepItems(input),
    quiet: quietItems(input),
  }
}

/**
 * Picks the fields one by one, because a full Person also fits the parameter type and its other
 * fields would slip into the payload.
 */
const summaryOf = ({ id, displayName, company }: PersonSummary): PersonSummary => ({
  id,
  displayName,
  company,
})

/**
 * Null covers both a record without a person and an id that is no longer among the people.
 */
const personOf = ({ people }: TodayInput, personId: string | null): PersonSummary | null => {
  const person = personId === null ? undefined : people.get(personId)
  return person ? summaryOf(person) : null
}

/** What the timing rules read of a meeting. */
const timingFacts = (entry: HabitsMeetingEntry) => ({
  // A conversation with other people need not say that it is one.
  kind: entry.meeting.kind ?? 'networking',
  status: entry.meeting.status,
  meetingAt: new Date(meetingTime(entry)),
  personCount: entry.meeting.people.length,
})

/** Both rows about meetings name the first person met; the timing rules let no other meeting by. */
const meetingRow = (entry: HabitsMeetingEntry) => ({
  meetingId: entry.meeting.id,
  title: entry.meeting.title,
  startedAt: meetingTime(entry),
  person: summaryOf(entry.meeting.people[0]!),
})

export const asDate = (instant: string | null) => (instant === null ? null : new Date(instant))

/**
 * The copy is needed because sort() works in place and the input is shared by all sections.
 * Creation time decides here, not the start time shown in the row.
 */
const newestFirst = (meetings: readonly HabitsMeetingEntry[]) =>
  [...meetings].sort((a, b) => Date.parse(b.meeting.createdAt) - Date.parse(a.meeting.createdAt))

function metItems({ date, zone, meetings, skipMarks }: TodayInput): MetItem[] {
  return newestFirst(meetings)
    .filter((entry) => {
      // A meeting may have no follow-up, and the empty object lets it fall through to null below.
      const { sent } = entry.followup ?? {}
      const followup = sent
        ? {
            sent: sent.email !== null || sent.whatsapp !== null,
            skippedAt: asDate(skipMarks(entry.meeting.id).skippedAt),
          }
        : null
      return isMetRecently({ ...timingFacts(entry), followup }, date, zone)
    })
    .slice(0, LIMITS.todaySectionMax)
    .map((entry) => ({
      ...meetingRow(entry),
      source: entry.meeting.source,
      followup: entry.followup && {
        status: entry.followup.status,
        whatsappText: entry.followup.whatsapp?.text ?? null,
        hasEmail: entry.followup.email !== null,
      },
    }))
}

function noNextStepItems(input: TodayInput): NoNextStepItem[] {
  const { date, zone, meetings, reminders, skipMarks, suggestedRhythm } = input
  // Reminders of every status count, so a meeting whose reminder is done or dismissed still has
  // one. The null of reminders without a meeting matches no meeting id.
  const remindedOf = new Set(reminders.map(({ meetingId }) => meetingId))
  return newestFirst(meetings)
    .filter((entry) => {
      // An absent or internal recap does not count as lacking a next step; only a conversation
      // recap whose nextStep is null does.
      const content = entry.recap?.content
      const facts = {
        ...timingFacts(entry),
        recapHasNoNextStep:
          content !== undefined && content.kind !== 'internal' && content.nextStep === null,
        hasReminder: remindedOf.has(entry.meeting.id),
        nextStepSkippedAt: asDate(skipMarks(entry.meeting.id).nextStepSkippedAt),
      }
      return needsNextStep(facts, date, zone)
    })
    .slice(0, LIMITS.todaySectionMax)
    .map((entry) => {
      const row = meetingRow(entry)
      // meetingRow names the first person only, so the suggestion is made for that person even if
      // more were met.
      return { ...row, suggestedRhythmDays: suggestedRhythm(row.person.id) }
    })
}

function nextStepItems(input: TodayInput): NextStepItem[] {
  const { date, zone, reminders } = input
  // The window reaches back a fixed number of days, so overdue reminders stay visible for a while.
  // The start is included and the end is not, so a reminder due exactly at the end of today is
  // left for tomorrow.
  const from = startOfDaysAgo(date, LIMITS.todayPromiseOverdueDays, zone).getTime()
  const until = todayWindow(date, zone).end.getTime()
  const dueAt = (reminder: Reminder) => Date.parse(reminder.dueAt)
  // The filter's new array keeps the sort away from the input. Cutting from the end keeps the
  // order: if the maximum were 3 and five matched, the third, fourth and fifth would show,
  // earliest first.
  return (
    reminders
      .filter(
        (reminder) =>
          reminder.status === 'scheduled' && dueAt(reminder) >= from && dueAt(reminder) < until,
      )
      .sort((a, b) => dueAt(a) - dueAt(b))
      // With too many to show, the latest ones matter most.
      .slice(-LIMITS.todaySectionMax)
      .map((reminder) => ({ ...reminder, person: personOf(input, reminder.personId), brief: null }))
  )
}

/** What the timing rules read of a promise, with the promise itself. */
const timedPromise = (promise: StoredPromise) => ({
  ...promise,
  meetingAt: new Date(promise.meetingAt),
  createdAt: new Date(promise.createdAt),
  stored: promise,
})

function promiseItems(input: TodayInput): OpenPromiseItem[] {
  const { date, zone, openPromises, meetings } = input
  // One pass builds the lookup, so the rows need not search all meetings for each promise.
  const entries = new Map(meetings.map((entry) => [entry.meeting.id, entry]))
  // The timing rules work on copies with real dates, and stored leads back to the promise with its
  // texts for the payload.
  return promisesForToday(openPromises.map(timedPromise), date, zone)
    .slice(0, LIMITS.todaySectionMax)
    .flatMap(({ stored }) => {
      const entry = entries.get(stored.meetingId)
      // An empty array makes flatMap drop the promise, since its row cannot be filled without a
      // meeting.
      if (!entry) return []
      const { id, title } = entry.meeting
      return {
        ...promiseRecord(stored),
        person: personOf(input, stored.personId),
        meeting: { id, title, startedAt: meetingTime(entry) },
      }
    })
}

function quietItems(input: TodayInput): QuietItem[] {
  const { date, zone, people, openPromises } = input
  const endOfToday = todayWindow(date, zone).end
  // Collected once for everybody, so each person below needs just a lookup. Promises without a
  // person add a null that no id equals.
  const owedOverdue = new Set(
    openPromises
      .filter((promise) => isOverdueMine(timedPromise(promise), date, zone))
      .map((promise) => promise.personId),
  )

  const quiet = [...people.values()].flatMap((person) => {
    const { id, priority, rhythmDays, archivedAt } = person
    const rhythmDueAt = asDate(person.rhythmDueAt)
    // Without a rhythm or a due time nobody can go quiet. The check also narrows both values to
    // non-null for the row.
    if (rhythmDays === null || rhythmDueAt === null) return []
    if (!isGoneQuiet({ archivedAt: asDate(archivedAt), rhythmDueAt }, endOfToday)) return []
    // The extra fields are there for the ordering; the person rides along so that the row can be
    // built after the cut.
    return { id, priority, owesOverdue: owedOverdue.has(id), rhythmDays, rhythmDueAt, person }
  })
  return orderGoneQuiet(quiet)
    .slice(0, LIMITS.todaySectionMax)
    .map(({ person, rhythmDays, rhythmDueAt }) => ({
      person: {
        ...summaryOf(person),
        priority: person.priority,
        email: person.email,
        phone: person.phone,
      },
      rhythmDays,
      rhythmDueAt: rhythmDueAt.toISOString(),
      lastContactAt: person.lastContactAt,
      lastMeeting: lastMeetingWith(input, person.id),
      openPromises: countPromises(input, person.id),
    }))
}

function lastMeetingWith({ meetings }: TodayInput, personId: string): QuietItem['lastMeeting'] {
  const time = (entry: HabitsMeetingEntry) => Date.parse(meetingTime(entry))
  // Unlike the sections above, this goes by when the meeting took place, so one that was entered
  // late does not pass for the latest.
  const latest = meetings
    .filter(({ meeting }) => meeting.people.some(({ id }) => id === personId))
    .sort((a, b) => time(b) - time(a))[0]
  if (!latest) return null
  const content = latest.recap?.content
  // An internal recap keeps its short text in summary, the others in tldr. Without a recap both
  // are undefined and the result is null.
  const tldr = content?.kind === 'internal' ? content.summary : content?.tldr
  return { id: latest.meeting.id, startedAt: meetingTime(latest), tldr: tldr ?? null }
}

function countPromises({ openPromises }: TodayInput, personId: string) {
  // The cut comes before the split: of 25 open promises the first 20 count, and if 12 of those are
  // mine, theirs is 8.
  const counted = openPromises
    .filter((promise) => promise.personId === personId)
    .slice(0, OPEN_PROMISES_COUNTED)
  const mine = counted.filter(({ direction }) => direction === 'mine').length
  return { mine, theirs: counted.length - mine }
}
