import type {
  Fact,
  FactGroup,
  FactPredicate,
  FactSide,
  MemorySettings,
} from '@/foundations/api/meetingRecords'
import type { FactMentionSide } from '@/foundations/api/operations'
import { relativeDayInZone, timeInZone } from '@/foundations/time/calendarDates'
import { readInstant } from '@/foundations/time/readInstant'
import { turnTime } from '@/foundations/time/turnTime'
import { meetingTitle } from '@/foundations/words/meetingTitle'
import { describeDueDate } from '@/foundations/words/nextStepWords'

/** A name in a fact that is none of the user's people. */
export type FactMention = { side: FactMentionSide; name: string }

/** The longest wording of one's own. */
export const FACT_TEXT_MAX = 200
export const NOT_IN_PEOPLE = 'not in your people'

export const FACT_GROUP_ORDER: readonly FactPredicate[] = [
  'works_at',
  'needs',
  'offers',
  'cares_about',
  'knows',
  'met_at',
  'has_coming_up',
]

export const FACT_GROUP_LABELS: Record<FactPredicate, string> = {
  works_at: 'Works at',
  needs: 'Needs',
  offers: 'Offers',
  cares_about: 'Cares about',
  knows: 'Knows',
  met_at: 'Met at',
  has_coming_up: 'Coming up',
}

// "has_coming_up" makes a sentence of another shape; a newer backend may know more predicates.
const FACT_VERBS: Readonly<Record<string, { you: string; others: string }>> = {
  works_at: { you: 'work at', others: 'works at' },
  needs: { you: 'need', others: 'needs' },
  offers: { you: 'offer', others: 'offers' },
  cares_about: { you: 'care about', others: 'cares about' },
  knows: { you: 'know', others: 'knows' },
  met_at: { you: 'were at', others: 'was at' },
}

/** The fact as a sentence; the user's own wording wins. `today` is a date of the user's zone. */
export function factSentence(fact: Fact, today: string): string {
  const { subject, predicate, object, editedText } = fact
  if (editedText) return editedText
  const who = subjectName(subject)
  const what = objectText(object, today)
  if (predicate === 'has_coming_up') {
    return `Coming up for ${subject.kind === 'user' ? 'you' : who}: ${what}`
  }
  const verb = FACT_VERBS[predicate]
  if (!verb) return `${who}: ${what}`
  return `${who} ${subject.kind === 'user' ? verb.you : verb.others} ${isPlainWords(object) ? midSentence(what) : what}`
}

/** The fact on somebody's own page, where the heading already says who and how. */
export const factLineFor = (fact: Fact, personId: string, today: string): string =>
  !fact.editedText && fact.subject.kind === 'person' && fact.subject.personId === personId
    ? objectText(fact.object, today)
    : factSentence(fact, today)

function subjectName(side: FactSide): string {
  if (side.kind === 'user') return 'You'
  if (side.kind === 'person') return side.displayName
  return side.kind === 'text' ? side.text : side.name
}

function objectText(side: FactSide, today: string): string {
  if (side.kind === 'user') return 'you'
  if (side.kind !== 'text') return subjectName(side)
  return side.date ? `${side.text} · ${describeDueDate(side.date, today)}` : side.text
}

const isPlainWords = (side: FactSide) =>
  side.kind === 'text' || (side.kind === 'entity' && side.entityKind === 'topic')

const MID_SENTENCE_WORDS = new Set(
  'A An The Some More Any His Her Their Our My Your Help To New'.split(' '),
)

/** Takes the capital from a text that follows a verb, unless it may be a name ("The Harbour Fair"). */
function midSentence(text: string): string {
  const [first = '', second] = text.split(/\s+/)
  if (!second || !MID_SENTENCE_WORDS.has(first) || isCapital([...second][0]!)) return text
  return text.charAt(0).toLowerCase() + text.slice(1)
}

const isCapital = (character: string) =>
  character !== character.toLowerCase() && character === character.toUpperCase()

/** The sides of a fact that name somebody who is not among the user's people. */
export const mentionSides = ({
  subject,
  object,
}: Pick<Fact, 'subject' | 'object'>): FactMention[] =>
  (
    [
      ['subject', subject],
      ['object', object],
    ] as const
  ).flatMap(([side, who]) => (who.kind === 'mention' ? [{ side, name: who.name }] : []))

export const mentionLabel = (name: string): string => `${name} · ${NOT_IN_PEOPLE}`

export const quoted = (text: string): string => `“${text}”`

export const receiptSpeaker = ({ receipt }: Fact): string | null =>
  receipt.speakerName ? `${receipt.speakerName} said this` : null

/** In which meeting a fact was heard, and where in it. */
export function receiptMeeting({ receipt }: Fact, zone: string, now: Date): string {
  const { meetingTitle: title, meetingStartedAt, startSeconds } = receipt
  const heardAt = readInstant('[people] receipt.meetingStartedAt', () => {
    const day = relativeDayInZone(meetingStartedAt, zone, now)
    return `${day.charAt(0).toUpperCase()}${day.slice(1)}, ${timeInZone(meetingStartedAt, zone)}`
  })
  return [
    meetingTitle({ title }, []),
    heardAt,
    startSeconds !== null && `at ${turnTime(startSeconds)}`,
  ]
    .filter(Boolean)
    .join(' · ')
}

/** The groups of all pages as one list: each fact once, the confirmed ones first. */
export function mergeFactGroups(pages: readonly (readonly FactGroup[])[]): FactGroup[] {
  const groups = pages.flat()
  const taken = new Set<string>()
  const collected = groups.flatMap(({ predicate, facts }) =>
    facts.flatMap((fact) => {
      if (taken.has(fact.id)) return []
      taken.add(fact.id)
      return [{ predicate, fact }]
    }),
  )
  return FACT_GROUP_ORDER.flatMap((predicate) => {
    const facts = collected.filter((entry) => entry.predicate === predicate).map(({ fact }) => fact)
    if (facts.length === 0) return []
    const isConfirmed = ({ status }: Fact) => status === 'confirmed'
    const others = facts.filter((fact) => !isConfirmed(fact))
    return [{ predicate, facts: [...facts.filter(isConfirmed), ...others] }]
  })
}

export const splitReviewFacts = (facts: readonly Fact[]) => ({
  toCheck: facts.filter(({ status }) => status === 'suggested'),
  confirmed: facts.filter(({ status }) => status === 'confirmed'),
})

export function reviewHeadline(facts: readonly Fact[]): string {
  const { toCheck, confirmed } = splitReviewFacts(facts)
  if (toCheck.length > 0) return `${toCheck.length} to check`
  const things = confirmed.length === 1 ? 'thing' : 'things'
  return `Orvo remembers ${confirmed.length} ${things} from this meeting`
}

export const confirmedLabel = (count: number): string => `${count} confirmed`

export const learningLine = ({ done, total }: NonNullable<MemorySettings['learning']>): string =>
  `Learning from your past meetings · ${done} of ${total}`
