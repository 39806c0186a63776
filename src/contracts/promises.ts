import {
  nextId,
  type DomainContext,
  type MeetingId,
  type PersonId,
  type PromiseId,
  type UserId,
} from './identifiers'
import { DomainError, err, ok, type Result } from './results'
import type { DateText } from './time/calendarDate'

/** "mine" is what the user promised, "theirs" what the other side did. */
export const PROMISE_DIRECTIONS = ['mine', 'theirs'] as const
export const PROMISE_STATUSES = ['open', 'done', 'dropped'] as const
export type PromiseDirection = (typeof PROMISE_DIRECTIONS)[number]
export type PromiseStatus = (typeof PROMISE_STATUSES)[number]

/** Share of the words that two wordings must have in common to be one promise. */
export const PROMISE_REWORD_OVERLAP = 0.6

/** One promise as a recap tells it. */
export type PromiseCandidate = {
  readonly direction: PromiseDirection
  readonly text: string
  readonly ownerName: string | null
  readonly dueDate: DateText | null
  readonly personId: PersonId | null
}

/** A promise that is kept between recaps, with what the user did about it. */
export type KeptPromise = PromiseCandidate & {
  readonly id: PromiseId
  readonly userId: UserId
  readonly meetingId: MeetingId
  readonly status: PromiseStatus
  readonly closedAt: Date | null
  readonly matchKey: string
  readonly meetingAt: Date
  readonly createdAt: Date
  readonly updatedAt: Date
}

export type ReconcilablePromise = PromiseCandidate &
  Pick<KeptPromise, 'id' | 'status' | 'matchKey' | 'createdAt'>

export type PromiseUpdate = Pick<
  KeptPromise,
  'id' | 'text' | 'matchKey' | 'ownerName' | 'dueDate' | 'personId'
>

export type Reconciliation = {
  inserts: PromiseCandidate[]
  updates: PromiseUpdate[]
  deletes: PromiseId[]
}

const STOP_WORDS = new Set(
  (
    'a an the to of for and or with on in at by from about their his her them him my our your me us ' +
    'i we you they it its this that will shall would be is are up 的 了 我 你 他 她 们 們'
  ).split(' '),
)

// Han, kana and Hangul are written without blanks, so each character counts as a word.
const UNSPACED = '[\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}\\p{Script=Hangul}]'
const WORD = new RegExp(`(?=[\\p{L}\\p{N}])${UNSPACED}|(?:(?!${UNSPACED})[\\p{L}\\p{N}])+`, 'gu')

/** Equal for texts that differ only in letter case and white space. */
export const matchKey = (text: string): string =>
  text.normalize('NFC').toLowerCase().replace(/\s+/g, ' ').trim()

/** The words that carry a text's meaning. */
export const promiseWords = (text: string): Set<string> =>
  new Set((matchKey(text).match(WORD) ?? []).filter((word) => !STOP_WORDS.has(word)))

/** The share of b's words that a has as well. */
export const wordOverlap = (a: string, b: string): number =>
  shareFoundIn(promiseWords(a), promiseWords(b))

function shareFoundIn(known: ReadonlySet<string>, words: ReadonlySet<string>): number {
  if (words.size === 0) return 0
  return [...words].filter((word) => known.has(word)).length / words.size
}

/** The person of a meeting whom a promise concerns; null when that is anyone's guess. */
export function promisePersonFor(
  direction: PromiseDirection,
  ownerName: string | null,
  people: readonly { readonly id: PersonId; readonly displayName: string }[],
): PersonId | null {
  if (direction === 'mine') return people[0]?.id ?? null
  const wanted = nameWords(ownerName ?? '')
  const named = people.filter(
    ({ displayName }) => shareFoundIn(nameWords(displayName), wanted) === 1,
  )
  const possible = named.length > 0 ? named : people
  return possible.length === 1 ? (possible[0]?.id ?? null) : null
}

/** Accents are left out: a recap may write Jose for José. */
const nameWords = (name: string): Set<string> =>
  new Set(
    name
      .normalize('NFKD')
      .replace(/\p{M}/gu, '')
      .toLowerCase()
      .match(/[\p{L}\p{N}]+/gu),
  )

/**
 * How the promises of a meeting's new recap map onto those already kept. A promise that comes back
 * stays what it was, and one that the user closed is known again even when it is worded anew.
 */
export function reconcilePromises(
  existing: readonly ReconcilablePromise[],
  candidates: readonly PromiseCandidate[],
): Reconciliation {
  const unclaimed = new Set(
    [...existing].sort(
      (a, b) => a.createdAt.getTime() - b.createdAt.getTime() || (a.id < b.id ? -1 : 1),
    ),
  )
  const matches = withoutRepeats(candidates).map((candidate) => ({
    candidate,
    key: matchKey(candidate.text),
    kept: undefined as ReconcilablePromise | undefined,
  }))

  for (const match of matches) {
    match.kept = [...unclaimed].find(
      (promise) =>
        promise.direction === match.candidate.direction && promise.matchKey === match.key,
    )
    if (match.kept) unclaimed.delete(match.kept)
  }
  for (const match of matches) {
    if (match.kept) continue
    match.kept = closestReworded(match.candidate, unclaimed)
    if (match.kept) unclaimed.delete(match.kept)
  }

  return {
    inserts: matches.flatMap(({ candidate, kept }) => (kept ? [] : [candidate])),
    updates: matches.flatMap(({ candidate, key, kept }) => {
      if (!kept) return []
      const { text, ownerName, dueDate, personId } = candidate
      const told = { text, matchKey: key, ownerName, dueDate, personId }
      const isChanged = (Object.keys(told) as (keyof typeof told)[]).some(
        (field) => told[field] !== kept[field],
      )
      return isChanged ? [{ id: kept.id, ...told }] : []
    }),
    deletes: [...unclaimed].filter(({ status }) => status === 'open').map(({ id }) => id),
  }
}

function withoutRepeats(candidates: readonly PromiseCandidate[]): PromiseCandidate[] {
  const firsts = new Map<string, PromiseCandidate>()
  for (const candidate of candidates) {
    const key = `${candidate.direction} ${matchKey(candidate.text)}`
    if (!firsts.has(key)) firsts.set(key, candidate)
  }
  return [...firsts.values()]
}

/**
 * The closed promise that a candidate words anew. Open ones are not looked at: nothing is lost when
 * an open promise gives way to its new wording.
 */
function closestReworded(
  candidate: PromiseCandidate,
  unclaimed: Iterable<ReconcilablePromise>,
): ReconcilablePromise | undefined {
  const words = promiseWords(candidate.text)
  let best: { promise: ReconcilablePromise; found: number; covered: number } | undefined
  for (const promise of unclaimed) {
    if (promise.status === 'open' || promise.direction !== candidate.direction) continue
    if (candidate.direction === 'theirs' && promise.personId !== candidate.personId) continue
    const promiseOwnWords = promiseWords(promise.text)
    const found = shareFoundIn(promiseOwnWords, words)
    const covered = shareFoundIn(words, promiseOwnWords)
    if (Math.min(found, covered) < PROMISE_REWORD_OVERLAP) continue
    const isCloser = !best || found > best.found || (found === best.found && covered > best.covered)
    if (isCloser) best = { promise, found, covered }
  }
  return best?.promise
}

type NewPromise = PromiseCandidate & Pick<KeptPromise, 'userId' | 'meetingId' | 'meetingAt'>

export const PromiseRecord = {
  create: (input: NewPromise, context: DomainContext): KeptPromise => ({
    id: nextId(context.ids, 'PromiseId'),
    userId: input.userId,
    meetingId: input.meetingId,
    personId: input.personId,
    direction: input.direction,
    text: input.text,
    ownerName: input.ownerName,
    dueDate: input.dueDate,
    status: 'open',
    closedAt: null,
    matchKey: matchKey(input.text),
    meetingAt: input.meetingAt,
    createdAt: context.now,
    updatedAt: context.now,
  }),

  close(
    promise: KeptPromise,
    status: Exclude<PromiseStatus, 'open'>,
    { now }: Pick<DomainContext, 'now'>,
  ): Result<KeptPromise> {
    if (promise.status === status) return ok(promise)
    if (promise.status !== 'open')
      return err(DomainError.invalidState('Reopen the promise before changing how it was closed.'))
    return ok({ ...promise, status, closedAt: now, updatedAt: now })
  },

  reopen: (promise: KeptPromise, { now }: Pick<DomainContext, 'now'>): KeptPromise =>
    promise.status === 'open'
      ? promise
      : { ...promise, status: 'open', closedAt: null, updatedAt: now },

  setStatus: (
    promise: KeptPromise,
    status: PromiseStatus,
    context: Pick<DomainContext, 'now'>,
  ): Result<KeptPromise> =>
    status === 'open'
      ? ok(PromiseRecord.reopen(promise, context))
      : PromiseRecord.close(promise, status, context),
}
