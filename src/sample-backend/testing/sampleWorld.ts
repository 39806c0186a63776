import type { Meeting, Person, RecapContent } from '@/foundations/api/meetingRecords'

import { mailtoUrl, personEvent, problem, whatsappUrl } from '../frame'
import { createMockBrief } from '../people/brief'
import { createMockFacts } from '../people/facts'
import { createMockHabits } from '../people/habits'
import type { MockKeepWarmScenario } from '../people/keepWarm'
import { createState } from '../state/createState'
import { addHabitsSample } from '../state/habitsSample'
import { sampleMeeting, samplePerson, sampleRecap } from '../state/sampleRecords'

export const ZONE = 'Asia/Kuala_Lumpur'
/** A Wednesday, at noon in the account's zone. */
export const NOON = Date.parse('2026-11-18T04:00:00Z')
export const DAY_MS = 86_400_000

type Options = {
  seed?: boolean
  memoryAvailable?: boolean
  aiAllowed?: boolean
  keepWarm?: MockKeepWarmScenario
}

/** The simulators of people and promises over real sample state, with a clock to turn. */
export function createSampleWorld({
  seed = true,
  memoryAvailable = true,
  aiAllowed = true,
  keepWarm = 'ok',
}: Options = {}) {
  const clock = { now: NOON }
  const state = createState(seed, clock.now, ZONE)
  if (seed) addHabitsSample(state, clock.now, ZONE)

  const newId = (prefix: string) => `${prefix}_mock_${state.nextId++}`
  const shared = {
    now: () => clock.now,
    people: state.people,
    meetings: () => state.meetings.values(),
    newId,
    problem,
  }
  const habits = createMockHabits({
    ...shared,
    zone: () => ZONE,
    reminders: () => state.reminders.values(),
    addEvent: (event) => state.events.push(personEvent(newId('evt'), event)),
  })
  const facts = createMockFacts({
    ...shared,
    available: memoryAvailable,
    consentCovers: () => true,
  })
  const brief = createMockBrief({
    ...shared,
    facts,
    habits,
    aiAllowed: () => aiAllowed,
    keepWarm: () => keepWarm,
    mailtoUrl,
    whatsappUrl,
  })

  return {
    clock,
    state,
    habits,
    facts,
    brief,

    addPerson(id: string, given: Partial<Person> = {}): Person {
      const person = samplePerson(new Date(NOON).toISOString(), { id, displayName: id, ...given })
      state.people.set(id, person)
      return person
    },

    /** A ready conversation with a person, as if it had just ended. */
    addMeeting(id: string, person: Person, content: RecapContent, given: Partial<Meeting> = {}) {
      const startedAt = given.startedAt ?? new Date(clock.now).toISOString()
      const meeting = sampleMeeting(person, {
        id,
        identityId: 'idn_personal',
        source: 'in_person',
        context: null,
        durationSeconds: 600,
        ...given,
        startedAt,
      })
      const recap = sampleRecap(`rcp_${id}`, id, startedAt, content)
      const entry = {
        meeting,
        recap,
        transcript: null,
        followup: null,
        readyAt: null,
        recappingAt: null,
      }
      state.meetings.set(id, entry)
      return entry
    },
  }
}
