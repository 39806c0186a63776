/*
 * Keeps facts learnt from transcripts in memory and serves them by meeting or by person, with
 * editing, confirming, linking and forgetting. Stored facts refer to people and meetings by id;
 * names and titles are filled in when a fact is shown, so renames appear at once. Nothing tells
 * this store about a deleted meeting or person. Instead, methods that list or change facts first
 * prune those whose meeting or people are gone, and a new method reading the map has to do the
 * same.
 */
import type {
  Fact,
  FactPredicate,
  FactReceipt,
  FactsAccess,
  FactSide,
  FactStatus,
  MeetingFacts,
  MemorySettings,
  Person,
  PersonFactsPage,
  Transcript,
} from '@/foundations/api/meetingRecords'
import type { FactChanges, FactMentionSide } from '@/foundations/api/operations'

import type { MakeProblem } from '../frame'
import type { MeetingEntry } from '../state/mockState'

/** The order in which a person's facts are shown. */
export const MOCK_FACT_PREDICATES = [
  'works_at',
  'needs',
  'offers',
  'cares_about',
  'knows',
  'met_at',
  'has_coming_up',
] as const satisfies readonly FactPredicate[]

const PAGE_SIZE_DEFAULT = 50
const PAGE_SIZE_MAX = 100
const EDITED_TEXT_MAX = 200
/**
 * Longer lines are cut to their first 25 words for the receipt.
 */
const QUOTE_WORDS_MAX = 25

/** What a sample fact is about: one of an entity, a name, a person or a text. */
type NewFactObject =
  | { organisation: string }
  | { topic: string }
  | { event: string }
  | { mention: string }
  | { personId: string }
  | { text: string; date?: string | null }

/**
 * Input for seeding. Fields left out get defaults there: high confidence, status 'suggested', and
 * null for the texts.
 */
export type NewFact = {
  /** The transcript line that says it. */
  segment: number
  /**
   * 'person' stands for the first person of the meeting. A mention is a name that has not been
   * matched to anybody.
   */
  subject: 'user' | 'person' | { mention: string }
  predicate: FactPredicate
  object: NewFactObject
  detail?: string | null
  confidence?: 'high' | 'medium'
  status?: FactStatus
  editedText?: string | null
}

/** A person's name is looked up afresh for every answer. */
type StoredSide = Exclude<FactSide, { kind: 'person' }> | { kind: 'person'; personId: string }

/**
 * The receipt leaves out the meeting's id and title, which are added on reading. The order number
 * rises with each stored fact and settles ties between facts from the same line or meeting.
 */
type StoredFact = Omit<Fact, 'subject' | 'object' | 'receipt'> & {
  subject: StoredSide
  object: StoredSide
  receipt: Omit<FactReceipt, 'meetingId' | 'meetingTitle'>
  order: number
}

/**
 * Whether the feature is available is fixed at creation, while the clock, the meetings and the
 * consent are asked for again when needed.
 */
type MockFactsParts = {
  now: () => number
  people: ReadonlyMap<string, Person>
  meetings: () => Iterable<Pick<MeetingEntry, 'meeting' | 'transcript'>>
  available: boolean
  /** Whether the user's consent covers relationship memory. */
  consentCovers: () => boolean
  newId: (prefix: string) => string
  problem: MakeProblem
}
export type MockFacts = ReturnType<typeof createMockFacts>

/** What Orvo learnt in meetings about the user and the people they met. */
export function createMockFacts(parts: MockFactsParts) {
  const { people, newId, problem } = parts
  const facts = new Map<string, StoredFact>()
  let memoryEnabled = true
  let learning: MemorySettings['learning'] = null
  let order = 0

  const iso = () => new Date(parts.now()).toISOString()

  const access = (): FactsAccess => ({
    available: parts.available,
    consentCovers: parts.consentCovers(),
    memoryEnabled,
  })

  // Hands out a copy of the progress, so a caller changing the result does not change the state
  // here.
  const settings = (): MemorySettings => ({
    available: parts.available,
    enabled: memoryEnabled,
    consentCovers: parts.consentCovers(),
    learning: learning && { ...learning },
  })

  const entryOf = (meetingId: string) =>
    [...parts.meetings()].find(({ meeting }) => meeting.id === meetingId)

  const isGone = (side: StoredSide) => side.kind === 'person' && !people.has(side.personId)

  /** Facts go with their meeting and with the people they name. */
  function prune() {
    const meetingIds = new Set([...parts.meetings()].map(({ meeting }) => meeting.id))
    // A Map lets entries be deleted while it is being iterated. Entities, loose names and texts
    // refer to no person, so they never cause a deletion by themselves.
    for (const { id, meetingId, subject, object } of facts.values()) {
      if (!meetingIds.has(meetingId) || isGone(subject) || isGone(object)) facts.delete(id)
    }
  }

  // The empty name is a fallback for the types: callers prune beforehand, which removes facts
  // whose person is missing.
  function shownSide(side: StoredSide): FactSide {
    if (side.kind !== 'person') return side
    return { ...side, displayName: people.get(side.personId)?.displayName ?? '' }
  }

  // Turns a stored fact into the public form. The internal order number is taken out here so that
  // it does not reach callers.
  function shown({ order: _order, ...fact }: StoredFact): Fact {
    const meetingTitle = entryOf(fact.meetingId)?.meeting.title ?? null
    return {
      ...fact,
      subject: shownSide(fact.subject),
      object: shownSide(fact.object),
      receipt: { meetingId: fact.meetingId, meetingTitle, ...fact.receipt },
    }
  }

  // Pruning before the lookup makes a fact of a deleted meeting or person answer 'not_found', as
  // if it had been removed.
  function requireFact(factId: string): StoredFact {
    prune()
    const fact = facts.get(factId)
    if (!fact) throw problem('not_found', 'Fact not found')
    return fact
  }

  function requireMeeting(meetingId: string) {
    if (!entryOf(meetingId)) throw problem('not_found', 'Meeting not found')
  }

  // Builds the problem but does not throw it; callers have to write throw themselves, which also
  // lets TypeScript see that the path ends.
  const invalid = (path: string, reason: string) =>
    problem('validation_failed', 'Validation failed.', { details: [{ path, reason }] })

  function storedObject(object: NewFactObject): StoredSide {
    // Each call makes a new entity id, even for a name used before. Two facts on the same topic
    // therefore count as two entities when everything is forgotten.
    const entity = (entityKind: 'organisation' | 'topic' | 'event', name: string): StoredSide => ({
      kind: 'entity',
      entityId: newId('ent'),
      entityKind,
      name,
    })
    if ('organisation' in object) return entity('organisation', object.organisation)
    if ('topic' in object) return entity('topic', object.topic)
    if ('event' in object) return entity('event', object.event)
    if ('mention' in object) return { kind: 'mention', name: object.mention }
    if ('personId' in object) return { kind: 'person', personId: object.personId }
    // The text form is what remains once the other keys are ruled out, so a new kind of object
    // needs its own check above this line.
    return { kind: 'text', text: object.text, date: object.date ?? null }
  }

  function cleanedWording(raw: string | null): string | null {
    if (raw === null) return null
    // Cleaning comes before measuring, so spaces that are dropped do not count towards the limit.
    // "  Needs \n a  designer " becomes "Needs a designer", 16 characters. Text made of nothing
    // but spaces ends up empty and is refused; null, which clears the wording, has already
    // returned.
    const text = raw.normalize('NFC').replace(/\s+/g, ' ').trim()
    if (text.length < 1 || text.length > EDITED_TEXT_MAX) {
      throw invalid('editedText', `must be 1 to ${EDITED_TEXT_MAX} characters`)
    }
    return text
  }

  return {
    /** Stores facts as if they had been learnt in a meeting. */
    seed(meetingId: string, newFacts: readonly NewFact[]) {
      const entry = entryOf(meetingId)
      // An unknown meeting or one without a transcript is passed over silently, since a fact needs
      // a line to point to.
      if (!entry?.transcript) return
      const { meeting, transcript } = entry
      const meetingAt = meeting.startedAt ?? meeting.createdAt

      for (const newFact of newFacts) {
        const segment = transcript.segments[newFact.segment]
        const subject = storedSubject(newFact.subject, meeting.people[0]?.id)
        // Skips a fact whose line does not exist, or whose subject is the first person of a
        // meeting without people. The others in the batch are still stored, and no ids are used up
        // for the skipped one.
        if (!segment || !subject) continue
        const object = storedObject(newFact.object)
        const id = newId('fct')
        // Both timestamps are those of the meeting, as if the fact had been learnt then. A
        // transcript that does not say how its speakers were assigned counts as guessed.
        facts.set(id, {
          id,
          meetingId,
          subject,
          predicate: newFact.predicate,
          object,
          detail: newFact.detail ?? null,
          confidence: newFact.confidence ?? 'high',
          status: newFact.status ?? 'suggested',
          editedText: newFact.editedText ?? null,
          speakersGuessed: (transcript.speakerAttribution ?? 'guess') === 'guess',
          receipt: {
            meetingStartedAt: meetingAt,
            segmentIndex: newFact.segment,
            startSeconds: segment.startSeconds ?? null,
            speakerName: speakerName(transcript, segment.speaker),
            quote: segment.text.trim().split(/\s+/).slice(0, QUOTE_WORDS_MAX).join(' '),
            current: true,
          },
          createdAt: meetingAt,
          updatedAt: meetingAt,
          order: order++,
        })
      }
    },

    setLearning(progress: NonNullable<MemorySettings['learning']>) {
      learning = progress
    },

    listForMeeting(meetingId: string): MeetingFacts {
      // Comes before the check for the feature, so an unknown meeting is refused even where no
      // facts would be shown.
      requireMeeting(meetingId)
      if (!parts.available) return { access: access(), facts: [] }
      prune()
      // Follows the transcript line by line; facts from the same line keep the order in which they
      // were stored.
      const ofMeeting = [...facts.values()]
        .filter((fact) => fact.meetingId === meetingId && fact.status !== 'rejected')
        .sort((a, b) => a.receipt.segmentIndex - b.receipt.segmentIndex || a.order - b.order)
      return { access: access(), facts: ofMeeting.map(shown) }
    },

    listForPerson(
      personId: string,
      { cursor, limit = PAGE_SIZE_DEFAULT }: { cursor?: string; limit?: number } = {},
    ): PersonFactsPage {
      // Accepts just the form this list hands out, so the number taken from it below cannot be NaN
      // or negative.
      if (cursor !== undefined && !/^pf\.\d+$/.test(cursor)) {
        throw invalid('cursor', 'is not a cursor from this list')
      }
      if (!Number.isInteger(limit) || limit < 1 || limit > PAGE_SIZE_MAX) {
        throw problem('validation_failed', `limit must be 1 to ${PAGE_SIZE_MAX}`)
      }
      if (!people.has(personId)) throw problem('not_found', 'Person not found')
      if (!parts.available) return { access: access(), groups: [], nextCursor: null }

      prune()
      // A person's list holds facts in which they are on either side, so a fact linking two people
      // appears under both.
      const isThem = (side: StoredSide) => side.kind === 'person' && side.personId === personId
      const aboutThem = [...facts.values()]
        .filter(
          (fact) => fact.status !== 'rejected' && (isThem(fact.subject) || isThem(fact.object)),
        )
        .sort(confirmedThenNewest)

      // The cursor is an offset into the list as sorted for this call: 'pf.50' starts at 50. With
      // 120 facts and a limit of 50 the pages start at 0, 50 and 100; the last one would end at
      // 150, past the list, so its next cursor is null.
      const start = cursor === undefined ? 0 : Number(cursor.slice('pf.'.length))
      const end = start + limit
      // The page is cut before grouping, so the limit counts facts and not groups, and one
      // predicate can continue on the next page.
      const page = aboutThem.slice(start, end).map(shown)
      return {
        access: access(),
        groups: MOCK_FACT_PREDICATES.map((predicate) => ({
          predicate,
          facts: page.filter((fact) => fact.predicate === predicate),
        })).filter((group) => group.facts.length > 0),
        nextCursor: end < aboutThem.length ? `pf.${end}` : null,
      }
    },

    settings,

    update(factId: string, { status, editedText }: FactChanges): Fact {
      // Undefined means the field was not sent. A null editedText is a real change that clears the
      // wording.
      if (status === undefined && editedText === undefined) {
        throw invalid('', 'send status or editedText')
      }
      // A fact cannot be put back to 'suggested' through this method.
      if (status !== undefined && status !== 'confirmed' && status !== 'rejected') {
        throw problem('validation_failed', 'Unknown status')
      }
      const fact = requireFact(factId)
      // The wording is checked before anything is changed. If this ran after the status was set, a
      // refused wording would leave the fact half updated.
      const wording = editedText === undefined ? fact.editedText : cleanedWording(editedText)

      // Sending the current status again leaves updatedAt alone, and the same holds for the
      // wording below.
      if (status !== undefined && status !== fact.status) {
        fact.status = status
        fact.updatedAt = iso()
      }
      if (wording !== fact.editedText) {
        fact.editedText = wording
        fact.updatedAt = iso()
      }
      return shown(fact)
    },

    confirmAll(meetingId: string): { confirmed: number } {
      requireMeeting(meetingId)
      prune()
      // Rejected facts keep their status. The list is complete before the loop changes it, so its
      // length is the number newly confirmed.
      const suggested = [...facts.values()].filter(
        (fact) => fact.meetingId === meetingId && fact.status === 'suggested',
      )
      for (const fact of suggested) {
        fact.status = 'confirmed'
        fact.updatedAt = iso()
      }
      return { confirmed: suggested.length }
    },

    remove(factId: string): null {
      // Goes through requireFact so that removing the same fact twice is refused with 'not_found'
      // the second time.
      facts.delete(requireFact(factId).id)
      return null
    },

    /** Says who a name is that no person matched. */
    linkMention(factId: string, side: FactMentionSide, personId: string): Fact {
      // The type already limits the value; the check covers callers that pass something else at
      // run time, before it is used as a key into the fact.
      if (side !== 'subject' && side !== 'object')
        throw problem('validation_failed', 'Unknown side')
      const fact = requireFact(factId)
      if (!people.has(personId)) throw problem('not_found', 'Person not found')
      if (fact[side].kind !== 'mention') {
        throw problem('invalid_state', 'Only a name Orvo could not match can be linked.')
      }
      // Looks at the opposite side: when linking the object, the subject must not already be the
      // same person.
      const other = fact[side === 'subject' ? 'object' : 'subject']
      if (other.kind === 'person' && other.personId === personId) {
        throw problem('invalid_state', 'A fact cannot link a person to themselves.')
      }
      // Replaces the loose name for good. The side is now of kind 'person', so it cannot be linked
      // again, and the fact is dropped if that person is deleted.
      fact[side] = { kind: 'person', personId }
      fact.updatedAt = iso()
      return shown(fact)
    },

    setMemory(enabled: boolean): MemorySettings {
      if (typeof enabled !== 'boolean') {
        throw problem('validation_failed', 'enabled must be true or false')
      }
      // Changes the flag alone. Stored facts and the learning progress stay, so switching memory
      // on again brings back the same state.
      memoryEnabled = enabled
      return settings()
    },

    forgetAll(): { deletedFacts: number; deletedEntities: number; done: true } {
      // Has to be collected before the map is cleared. Only the object side is searched, because
      // storedSubject never creates an entity.
      const entityIds = new Set(
        [...facts.values()].flatMap(({ object }) =>
          object.kind === 'entity' ? [object.entityId] : [],
        ),
      )
      const deletedFacts = facts.size
      facts.clear()
      // Unlike setMemory(false), this comes with deletion: the facts are gone, and switching
      // memory on later starts from an empty store.
      memoryEnabled = false
      learning = null
      return { deletedFacts, deletedEntities: entityIds.size, done: true }
    },
  }
}

/**
 * Null means that the meeting names nobody to attach the fact to; seed then skips it.
 */
function storedSubject(
  subject: NewFact['subject'],
  firstPersonId: string | undefined,
): StoredSide | null {
  if (subject === 'user') return { kind: 'user' }
  if (subject !== 'person') return { kind: 'mention', name: subject.mention }
  return firstPersonId === undefined ? null : { kind: 'person', personId: firstPersonId }
}

/**
 * The user reads as 'You' and a matched person by name. Other assignments give their label, and a
 * speaker without an assignment gives null.
 */
function speakerName({ speakers }: Transcript, speaker: string): string | null {
  const assignment = speakers[speaker]
  if (!assignment) return null
  if (assignment.kind === 'user') return 'You'
  return assignment.kind === 'person' ? assignment.displayName : assignment.label
}

/**
 * Each step decides only when the one before gives 0. A confirmed fact against a suggested one
 * gives 0 - 1 = -1 and goes first whatever its date; after that the later meeting wins, and within
 * one meeting the fact stored last.
 */
function confirmedThenNewest(a: StoredFact, b: StoredFact): number {
  const unconfirmed = (fact: StoredFact) => (fact.status === 'confirmed' ? 0 : 1)
  return (
    unconfirmed(a) - unconfirmed(b) ||
    Date.parse(b.receipt.meetingStartedAt) - Date.parse(a.receipt.meetingStartedAt) ||
    b.order - a.order
  )
}
