/*
 * Keeps the people of the sample backend: lists and creates them, deletes them, and tells the
 * timeline of each. Everything lives in the state shared through the frame, apart from the count
 * of new people, which is held in this closure. Calls that depend on meetings read
 * pipeline.entries() first, because asking for the entries also lets due meetings move on and may
 * add events.
 */
import type { Page } from '@/foundations/api/accountRecords'
import type { Person, PersonEvent, PersonListItem } from '@/foundations/api/meetingRecords'
import type { NewPerson, PeopleFilter } from '@/foundations/api/operations'
import { matchesSearch } from '@/foundations/words/peopleSearch'

import { compareTexts } from '../frame'
import type { Frame } from '../frame'
import type { Pipeline } from '../meetings/pipeline'
import type { MeetingEntry } from '../state/mockState'
import { samplePerson } from '../state/sampleRecords'

export function createPeople(frame: Frame, pipeline: Pipeline, newPeople: number) {
  const { state, iso, newId, problem } = frame
  let newPeopleCount = newPeople

  function listItem(person: Person, entries: MeetingEntry[]): PersonListItem {
    // The filter makes a new array, so sorting leaves the caller's entries in their order. A
    // meeting without a start time counts as an empty text and lands behind those that have one.
    const latest = entries
      .filter(({ meeting }) => meeting.people.some(({ id }) => id === person.id))
      .sort((a, b) => compareTexts(b.meeting.startedAt ?? '', a.meeting.startedAt ?? ''))[0]
    // Only scheduled reminders count here, and the one due first wins, even if it is already
    // overdue.
    const reminder = [...state.reminders.values()]
      .filter(({ personId, status }) => personId === person.id && status === 'scheduled')
      .sort((a, b) => compareTexts(a.dueAt, b.dueAt))[0]
    return {
      ...person,
      latestMeeting: latest
        ? {
            id: latest.meeting.id,
            source: latest.meeting.source,
            status: latest.meeting.status,
            context: latest.meeting.context,
            startedAt: latest.meeting.startedAt,
          }
        : null,
      nextReminder: reminder
        ? { id: reminder.id, text: reminder.text, dueAt: reminder.dueAt }
        : null,
      followupStatus: latest?.followup?.status ?? null,
    }
  }

  return {
    listPeople({ q = '', archived = false, identityId }: PeopleFilter = {}): Page<PersonListItem> {
      const entries = pipeline.entries()
      // Without an identityId everybody passes. Otherwise the person must have shared back to that
      // identity or been in a meeting held under it.
      const knownUnder = (person: Person) =>
        identityId === undefined ||
        state.shareBackIdentities.get(person.id)?.includes(identityId) ||
        entries.some(
          ({ meeting }) =>
            meeting.identityId === identityId && meeting.people.some(({ id }) => id === person.id),
        )
      // Somebody never contacted is placed by the day they were added, so new people do not sink
      // to the end.
      const lastSeen = ({ lastContactAt, createdAt }: Person) => lastContactAt ?? createdAt
      const items = [...state.people.values()]
        .filter((person) => Boolean(person.archivedAt) === archived)
        .filter((person) => matchesSearch(person, q))
        .filter(knownUnder)
        .sort((a, b) => compareTexts(lastSeen(b), lastSeen(a)))
        .map((person) => listItem(person, entries))
      return { items, nextCursor: null }
    },

    createPerson(input: NewPerson): Person {
      // The fallback comes before String(), since a missing name would otherwise become the text
      // "undefined" and pass the check.
      const displayName = String(input.displayName ?? '').trim()
      if (!displayName) throw problem('validation_failed', 'displayName is required')
      const createdAt = iso()
      const person = samplePerson(createdAt, {
        id: newId('per'),
        displayName,
        company: input.company ?? null,
        role: input.role ?? null,
        email: input.email ?? null,
        phone: input.phone ?? null,
        linkedinUrl: input.linkedinUrl ?? null,
        notes: input.notes ?? null,
      })
      state.people.set(person.id, person)
      frame.addEvent({
        personId: person.id,
        kind: 'person_created',
        occurredAt: createdAt,
        details: {},
      })
      return person
    },

    // A function rather than a value, so that a caller sees the zero set by markPeopleSeen.
    newPeopleCount: () => newPeopleCount,

    markPeopleSeen(): null {
      newPeopleCount = 0
      return null
    },

    deletePerson(personId: string): void {
      frame.requirePerson(personId)
      // First let every meeting move on: a recap that is due still tells its people.
      const entries = pipeline.entries()
      state.people.delete(personId)
      // This puts a new array in the state, so other code must read state.events afresh and not
      // hold on to the old one.
      state.events = state.events.filter((event) => event.personId !== personId)
      for (const { meeting, transcript } of entries) {
        meeting.people = meeting.people.filter(({ id }) => id !== personId)
        for (const [key, speaker] of Object.entries(transcript?.speakers ?? {})) {
          if (transcript && speaker.kind === 'person' && speaker.personId === personId) {
            transcript.speakers[key] = { kind: 'unknown', label: speaker.displayName }
          }
        }
      }
      for (const reminder of state.reminders.values()) {
        if (reminder.personId === personId) reminder.personId = null
      }
    },

    listPersonTimeline(personId: string): Page<PersonEvent> {
      frame.requirePerson(personId)
      // A recap that became ready meanwhile belongs on the timeline.
      pipeline.entries()
      // The filter's copy matters: reverse() and sort() work in place and would otherwise reorder
      // the shared events. The sort is stable, so events with equal times keep the reversed order.
      const items = state.events
        .filter((event) => event.personId === personId)
        // Of two events at one instant the one told later comes first, so sort the reversed list.
        .reverse()
        .sort((a, b) => compareTexts(b.occurredAt, a.occurredAt))
      return { items, nextCursor: null }
    },
  }
}
