/*
 * Tests the store of learnt facts through its public methods: where a fact came from, paging,
 * editing, linking names to people, and forgetting. Most tests start from the shared facts sample,
 * whose counts the expectations rely on, so a change to that sample changes the numbers here.
 * Meetings and people are deleted directly from the world's state to show that the facts about
 * them disappear at the next read.
 */
import type { FactStatus } from '@/foundations/api/meetingRecords'

import { addFactsSample } from '../state/factsSample'
import { SAMPLE_CAST } from '../state/sampleCast'
import { refusalOf } from '../testing/refusalOf'
import { createSampleWorld } from '../testing/sampleWorld'
import type { NewFact } from './facts'

const { meetupProspect, founder, mentor, fleetContact } = SAMPLE_CAST

/**
 * With no status given, seeding stores the fact as 'suggested'.
 */
const topic = (name: string, status?: FactStatus): NewFact => ({
  segment: 0,
  subject: 'person',
  predicate: 'needs',
  object: { topic: name },
  status,
})

function createWorldWithFacts(options?: Parameters<typeof createSampleWorld>[0]) {
  const world = createSampleWorld(options)
  addFactsSample(world.facts)
  return world
}

test('a fact tells where it was said, and by whom', () => {
  const { facts, state } = createWorldWithFacts()
  // The index matches the segmentIndex expected below, so the receipt is compared with the very
  // line it points to.
  const line = state.meetings.get(founder.meetingId)!.transcript!.segments[3]!
  const fact = facts
    .listForMeeting(founder.meetingId)
    .facts.find(({ subject }) => subject.kind === 'user')!
  expect(fact.receipt).toMatchObject({
    meetingId: founder.meetingId,
    segmentIndex: 3,
    startSeconds: line.startSeconds,
    speakerName: 'You',
    current: true,
  })
  // The quote is the beginning of the line, cut after a number of words, so a prefix check holds
  // for short and long lines alike.
  expect(line.text.startsWith(fact.receipt.quote)).toBe(true)
})

test('the facts about a person come in pages, confirmed ones first, and in groups', () => {
  const { facts, state } = createSampleWorld()
  facts.seed(
    meetupProspect.meetingId,
    Array.from({ length: 118 }, (_, index) => topic(`Topic ${index}`)),
  )
  // The older meeting of another person names them too.
  facts.seed(mentor.meetingId, [
    {
      ...topic('', 'confirmed'),
      predicate: 'knows',
      object: { personId: meetupProspect.id },
    },
    { ...topic('', 'rejected'), object: { personId: meetupProspect.id } },
    { ...topic('', 'confirmed'), predicate: 'works_at', object: { personId: meetupProspect.id } },
    { ...topic('No such line'), segment: 99 },
  ])

  const first = facts.listForPerson(meetupProspect.id)
  // The first page of 50 holds the two confirmed facts and 48 suggested ones. Groups follow the
  // fixed order of predicates, which is why 'knows' comes last although its fact is confirmed.
  expect(first.groups.map((group) => [group.predicate, group.facts.length])).toEqual([
    ['works_at', 1],
    ['needs', 48],
    ['knows', 1],
  ])
  expect(first.nextCursor).toBe('pf.50')
  // A cursor is a position, so the test can jump straight to 100, where 20 of the 120 facts are
  // left.
  const last = facts.listForPerson(meetupProspect.id, { cursor: 'pf.100' })
  expect(last.groups[0]!.facts).toHaveLength(20)
  expect(last.nextCursor).toBeNull()

  // Both confirmed facts came from this meeting and go with it, leaving the group of 'needs'.
  state.meetings.delete(mentor.meetingId)
  expect(facts.listForPerson(meetupProspect.id).groups).toHaveLength(1)
})

test('the user rewords, confirms and removes what was learnt', () => {
  const { facts, clock } = createWorldWithFacts()
  const list = () => facts.listForMeeting(founder.meetingId).facts
  const [first, second] = list() as [ReturnType<typeof list>[0], ReturnType<typeof list>[0]]

  clock.now += 1000
  const edited = facts.update(first.id, { editedText: '  Needs \n a  designer ' })
  expect(edited.editedText).toBe('Needs a designer')
  clock.now += 1000
  // The clock has moved on, yet the result equals the earlier one, updatedAt included: after its
  // spaces are collapsed the wording is the same, so nothing is written.
  expect(facts.update(first.id, { editedText: 'Needs a   designer' })).toEqual(edited)
  expect(facts.update(first.id, { editedText: null }).editedText).toBeNull()

  // A refused wording must not let the other half of the change through.
  expect(
    refusalOf(() => facts.update(first.id, { status: 'rejected', editedText: ' ' })),
  ).toMatchObject({ details: [{ path: 'editedText', reason: 'must be 1 to 200 characters' }] })
  expect(refusalOf(() => facts.update(first.id, {}))).toMatchObject({
    details: [{ path: '', reason: 'send status or editedText' }],
  })
  // All six are still listed, which shows that the refused call did not set the status to
  // rejected.
  expect(list()).toHaveLength(6)

  facts.update(first.id, { status: 'rejected' })
  facts.remove(second.id)
  // One rejected and one removed leave four of six. The rejected fact is still stored, but the
  // list hides it.
  expect(list()).toHaveLength(4)
  // A second run finds nothing suggested any more and reports zero.
  expect(facts.confirmAll(founder.meetingId)).toEqual({ confirmed: 4 })
  expect(facts.confirmAll(founder.meetingId)).toEqual({ confirmed: 0 })
})

test('a name that fitted nobody can be linked to a person, once and not to themselves', () => {
  const { facts, state } = createWorldWithFacts()
  const learnt = facts.listForMeeting(founder.meetingId).facts
  const knows = learnt.find(({ predicate }) => predicate === 'knows')!
  // The founder is already the subject of this fact, so making them the object as well is refused.
  expect(refusalOf(() => facts.linkMention(knows.id, 'object', founder.id)).message).toBe(
    'A fact cannot link a person to themselves.',
  )
  expect(facts.linkMention(knows.id, 'object', fleetContact.id).object).toEqual({
    kind: 'person',
    personId: fleetContact.id,
    displayName: fleetContact.displayName,
  })
  // After the first link the object is a person and no longer a loose name, so another link is
  // refused even for somebody else.
  expect(refusalOf(() => facts.linkMention(knows.id, 'object', mentor.id)).message).toBe(
    'Only a name Orvo could not match can be linked.',
  )
  // The fact now names the deleted person and is dropped before the lookup, hence 'not_found' on
  // removal.
  state.people.delete(fleetContact.id)
  expect(refusalOf(() => facts.remove(knows.id)).problem).toBe('not_found')
})

test('forgetting deletes everything and switches memory off; switching off alone deletes nothing', () => {
  const { facts } = createWorldWithFacts()
  facts.setLearning({ done: 3, total: 8 })
  facts.setMemory(false)
  // Switching memory off changes the flag alone; the six facts can still be listed.
  expect(facts.listForMeeting(founder.meetingId)).toMatchObject({
    access: { memoryEnabled: false },
    facts: { length: 6 },
  })
  facts.setMemory(true)
  expect(facts.settings()).toMatchObject({ enabled: true, learning: { done: 3, total: 8 } })

  // The totals span the facts of every sample meeting, not just the founder's.
  expect(facts.forgetAll()).toEqual({ deletedFacts: 13, deletedEntities: 10, done: true })
  expect(facts.settings()).toMatchObject({ enabled: false, learning: null })
  expect(facts.listForPerson(founder.id).groups).toEqual([])
})

test('without relationship memory there is nothing to see, and a foreign cursor is refused', () => {
  const { facts } = createWorldWithFacts({ memoryAvailable: false })
  const access = { available: false, consentCovers: true, memoryEnabled: true }
  // The sample facts were seeded, but without the feature both lists answer empty, along with the
  // access flags that explain why.
  expect(facts.listForMeeting(founder.meetingId)).toEqual({ access, facts: [] })
  expect(facts.listForPerson(founder.id)).toEqual({ access, groups: [], nextCursor: null })
  // The form of the cursor is checked first, so a wrong one is refused even where the list would
  // be empty.
  expect(refusalOf(() => facts.listForPerson(founder.id, { cursor: '50' }))).toMatchObject({
    details: [{ path: 'cursor', reason: 'is not a cursor from this list' }],
  })
})
