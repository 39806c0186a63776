/*
 * Condenses what is known about a person into a brief, and drafts notes to stay in touch from the
 * same material. Both start from the latest finished meeting and the confirmed facts, read afresh
 * through the injected parts on each call; the brief adds open promises. The one thing remembered
 * between calls is how many notes were drafted per person, which varies the wording. Unknown
 * people are refused before any of this is read, except in today's view, which answers null.
 */
import type {
  Brief,
  BriefFact,
  BriefPromise,
  Fact,
  FactPredicate,
  KeepWarmDraft,
  Person,
  PersonBrief,
  PromiseRecord,
} from '@/foundations/api/meetingRecords'

import type { MakeProblem } from '../frame'
import type { MeetingEntry } from '../state/mockState'
import type { MockFacts } from './facts'
import type { MockHabits } from './habits'
import { MOCK_KEEP_WARM_RETRY_MS, writeKeepWarmNote, type MockKeepWarmScenario } from './keepWarm'

/**
 * Applies to each list of the brief separately, so five lists can hold up to 15 entries together.
 */
export const BRIEF_LIST_MAX = 3

const RATE_LIMIT_MESSAGE = 'Too many notes drafted.'

/** The most the lists of facts and promises give at once. */
const WHOLE_LIST = 100

type BriefMeetingEntry = Pick<MeetingEntry, 'meeting' | 'recap'>

type MockBriefParts = {
  now: () => number
  people: ReadonlyMap<string, Person>
  /** Every meeting, brought up to date. */
  meetings: () => Iterable<BriefMeetingEntry>
  facts: Pick<MockFacts, 'settings' | 'listForPerson'>
  habits: Pick<MockHabits, 'listPromises'>
  aiAllowed: () => boolean
  keepWarm: () => MockKeepWarmScenario
  mailtoUrl: (address: string | null, subject: string, body: string) => string
  whatsappUrl: (phone: string | null, text: string) => string
  problem: MakeProblem
}

/** Writes what the user should know before meeting a person again, and notes to stay in touch. */
export function createMockBrief(parts: MockBriefParts) {
  const { people, problem } = parts
  // Held in memory by person id, for as long as this instance lives. A person without an entry
  // counts as zero.
  const notesDrafted = new Map<string, number>()

  // Meetings that are not 'ready' are passed over, however recent. A meeting without a start time
  // is placed by when it was created.
  function latestMeeting(personId: string): BriefMeetingEntry | undefined {
    const time = ({ meeting }: BriefMeetingEntry) =>
      Date.parse(meeting.startedAt ?? meeting.createdAt)
    return [...parts.meetings()]
      .filter(
        ({ meeting }) =>
          meeting.status === 'ready' && meeting.people.some(({ id }) => id === personId),
      )
      .sort((a, b) => time(b) - time(a))[0]
  }

  // The list also returns facts in which the person is merely the object, such as someone else
  // knowing them, so the subject is checked again here. Confirmed facts come first in that list,
  // so unconfirmed ones do not push them off the single page of 100, which is also the largest
  // page it accepts. Within one predicate the newest fact stays in front.
  const confirmedFacts = (personId: string): Fact[] =>
    parts.facts
      .listForPerson(personId, { limit: WHOLE_LIST })
      .groups.flatMap(({ facts }) => facts)
      .filter(
        ({ status, subject }) =>
          status === 'confirmed' && subject.kind === 'person' && subject.personId === personId,
      )

  function briefOf(personId: string): Brief | null {
    const latest = latestMeeting(personId)
    const content = latest?.recap?.content
    // Internal meetings carry their text in a different field from the other kinds. Without a
    // recap the summary is undefined and becomes null below.
    const summary = content?.kind === 'internal' ? content.summary : content?.tldr

    // Done promises are dropped before the lists are cut to three, so they take up no places: five
    // promises with one done still show three.
    const promises = parts.habits
      .listPromises({ personId, limit: WHOLE_LIST })
      .items.filter(({ status }) => status === 'open')
    const promised = (direction: PromiseRecord['direction']): BriefPromise[] =>
      promises
        .filter((promise) => promise.direction === direction)
        .slice(0, BRIEF_LIST_MAX)
        .map(({ id, text, dueDate }) => ({ id, text, due: dueDate }))

    const facts = confirmedFacts(personId)
    // Facts keep the order of confirmedFacts, so the cut leaves the newest three. Objects of kind
    // 'text' are the ones that carry a date.
    const known = (predicate: FactPredicate): BriefFact[] =>
      facts
        .filter((fact) => fact.predicate === predicate)
        .slice(0, BRIEF_LIST_MAX)
        .map((fact) => ({
          factId: fact.id,
          text: factText(fact),
          date: fact.object.kind === 'text' ? fact.object.date : null,
        }))

    const lists = {
      myPromises: promised('mine'),
      theirPromises: promised('theirs'),
      needs: known('needs'),
      offers: known('offers'),
      comingUp: known('has_coming_up'),
    }
    const lastMeeting = latest
      ? {
          meetingId: latest.meeting.id,
          title: latest.meeting.title,
          at: latest.meeting.startedAt ?? latest.meeting.createdAt,
          summary: summary?.trim() || null,
        }
      : null
    // A last meeting counts here just when it has a summary. With a blank summary and five empty
    // lists the whole brief is null, even though a meeting took place.
    const saysSomething =
      lastMeeting?.summary || Object.values(lists).some((list) => list.length > 0)
    return saysSomething ? { lastMeeting, ...lists } : null
  }

  return {
    forPerson(personId: string): PersonBrief {
      if (!people.has(personId)) throw problem('not_found', 'Person not found')
      const { available, consentCovers, enabled } = parts.facts.settings()
      return {
        access: { available, consentCovers, memoryEnabled: enabled },
        brief: briefOf(personId),
      }
    },

    // Accepts null and ids that no longer exist, so a caller need not look the person up first.
    forToday: (personId: string | null): Brief | null =>
      personId !== null && people.has(personId) ? briefOf(personId) : null,

    keepWarm(personId: string): KeepWarmDraft {
      const person = people.get(personId)
      if (!person) throw problem('not_found', 'Person not found')
      // Permission comes before the scenario, so a simulated rate limit cannot hide that consent
      // is missing.
      if (!parts.aiAllowed()) {
        throw problem('consent_required', 'AI processing permission is needed.')
      }
      const scenario = parts.keepWarm()
      if (scenario === 'rate_limited') {
        throw problem('rate_limited', RATE_LIMIT_MESSAGE, { retryAfterMs: MOCK_KEEP_WARM_RETRY_MS })
      }
      if (scenario === 'rate_limited_no_time') throw problem('rate_limited', RATE_LIMIT_MESSAGE)
      if (scenario === 'error') {
        throw problem('service_unavailable', 'The writing service is busy.')
      }

      const facts = confirmedFacts(personId)
      const meeting = latestMeeting(personId)?.meeting
      // A debrief or an internal meeting is no conversation with the person. It can still be the
      // latest meeting, in which case a confirmed fact is needed to write from.
      const hasTalked = meeting && meeting.source !== 'debrief' && meeting.kind !== 'internal'
      if (scenario === 'nothing' || (facts.length === 0 && !hasTalked)) {
        return { status: 'nothing_to_write_from', email: null, whatsapp: null }
      }

      // Counted after the refusals and the empty reply, so those do not move the wording on. The
      // first note gets 0, the second 1.
      const drafted = notesDrafted.get(personId) ?? 0
      notesDrafted.set(personId, drafted + 1)
      // Takes the newest confirmed fact of that kind, or undefined if there is none.
      const textOf = (predicate: FactPredicate) => {
        const fact = facts.find((candidate) => candidate.predicate === predicate)
        return fact && factText(fact)
      }
      // hasMet is true for any finished meeting, including a debrief, and so is wider than
      // hasTalked above.
      const { subject, body, text } = writeKeepWarmNote({
        displayName: person.displayName,
        comingUp: textOf('has_coming_up'),
        caresAbout: textOf('cares_about'),
        hasMet: meeting !== undefined,
        drafted,
      })
      const { email, phone } = person
      return {
        status: 'ready',
        email: { to: email, subject, body, mailtoUrl: parts.mailtoUrl(email, subject, body) },
        whatsapp: { to: phone, text, url: parts.whatsappUrl(phone, text) },
      }
    },
  }
}

/**
 * The user's own wording wins over what was learnt. A null or empty wording falls through to the
 * name or text of the object; the user as object has no text of their own.
 */
function factText({ editedText, object }: Fact): string {
  if (editedText) return editedText
  switch (object.kind) {
    case 'entity':
    case 'mention':
      return object.name
    case 'person':
      return object.displayName
    case 'text':
      return object.text
    case 'user':
      return ''
  }
}
