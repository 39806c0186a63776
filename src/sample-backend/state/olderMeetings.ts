import { HOUR_MS } from '@/contracts/time/spans'

import type { MockState } from './mockState'
import { addSampleMeeting, sampleMeeting, sampleRecap, shortRecap } from './sampleRecords'

/** Older than every meeting of the other samples that a story opens. */
const NEWEST_AGE_MS = 40 * 24 * HOUR_MS
const BETWEEN_MS = 5 * HOUR_MS

const TOPICS = ['Pricing', 'Café opening', 'Supplier visit', 'Hiring', 'Trade fair', 'Warehouse']

/** Years of meetings, for how the list feels to somebody who has used Orvo for long. */
export function addOlderMeetings(state: MockState, count: number, now: number): void {
  const people = [...state.people.values()]
  const identities = [...state.identities.values()]
  for (let index = 0; index < count; index += 1) {
    const person = people[index % people.length]
    const identity = identities[index % identities.length]
    if (!person || !identity) return
    const id = `mtg_older_${index + 1}`
    const topic = TOPICS[index % TOPICS.length]
    const startedAt = new Date(now - NEWEST_AGE_MS - index * BETWEEN_MS).toISOString()
    const meeting = sampleMeeting(person, {
      id,
      identityId: identity.id,
      source: index % 3 === 0 ? 'web_recorder' : 'in_person',
      title: `${topic} ${index + 1}`,
      context: null,
      durationSeconds: 300 + (index % 50) * 60,
      startedAt,
    })
    const content = shortRecap({
      tldr: `${person.displayName} went through ${topic} and what is left to decide.`,
      theirIntent: { text: 'Wants to go on next week.', tags: [] },
    })
    addSampleMeeting(state, { meeting, recap: sampleRecap(`rcp_${id}`, id, startedAt, content) })
  }
}
