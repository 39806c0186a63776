/*
 * Keeps a book of promises in memory and derives it from the recaps of meetings. sync() compares a
 * fingerprint of each meeting with the last one seen and reconciles only those that changed, so a
 * status set by the user is not worked over on each read. list() and update() sync before they
 * look anything up, while open() returns what is there, so its caller has to run sync() first. Two
 * fields serve the book alone and are taken off by promiseRecord before a promise is handed out by
 * list() or update().
 */
import { LIMITS } from '@/contracts/limits'
import { matchKey, promisePersonFor, reconcilePromises } from '@/contracts/promises'
import { CalendarDate } from '@/contracts/time/calendarDate'
import type { Page } from '@/foundations/api/accountRecords'
import type {
  ConversationRecap,
  Person,
  PromiseRecord,
  PromiseStatus,
} from '@/foundations/api/meetingRecords'

import { compareTexts } from '../frame'
import type { MakeProblem } from '../frame'
import type { MeetingEntry } from '../state/mockState'

const OWNER_NAME_MAX = 80
/**
 * The order is used as well as the members: promiseOrder sorts by position here, so open must stay
 * first.
 */
const STATUSES: readonly PromiseStatus[] = ['open', 'done', 'dropped']

export type HabitsMeetingEntry = Pick<MeetingEntry, 'meeting' | 'recap' | 'followup'>
type MeetingOfPromises = Pick<MeetingEntry, 'meeting' | 'recap'>

export type StoredPromise = PromiseRecord & {
  /** The wording by which a rewritten recap finds the promise again. */
  matchKey: string
  /**
   * A copy of the meeting's time, refreshed by reconcile, so that readers of a promise need not
   * look up its meeting.
   */
  meetingAt: string
}

type PromiseQuery = {
  meetingId?: string
  personId?: string
  status?: PromiseStatus
  limit?: number
  cursor?: string
}

type PromiseBookParts = {
  now: () => number
  people: ReadonlyMap<string, Person>
  /**
   * A function, because each sync has to see the meetings as they are at that moment.
   */
  meetings: () => Iterable<MeetingOfPromises>
  newId: (prefix: string) => string
  problem: MakeProblem
}

/**
 * Start times can be missing, and the creation time then stands in, so there is always a time to
 * sort and compare by.
 */
export const meetingTime = ({ meeting }: MeetingOfPromises) =>
  meeting.startedAt ?? meeting.createdAt

/** The promises made in meetings, kept in step with the recaps that tell of them. */
export function createPromiseBook({ now, people, meetings, newId, problem }: PromiseBookParts) {
  const promises = new Map<string, StoredPromise>()
  /** What the promises of each meeting were last brought up to date from. */
  const fingerprints = new Map<string, string>()

  const iso = () => new Date(now()).toISOString()

  function sync() {
    const entries = [...meetings()]
    const meetingIds = new Set(entries.map(({ meeting }) => meeting.id))
    // Promises go when their meeting goes. Deleting from a Map while walking through it is allowed
    // in JavaScript and skips no other entry.
    for (const { id, meetingId } of promises.values()) {
      if (!meetingIds.has(meetingId)) promises.delete(id)
    }
    for (const meetingId of fingerprints.keys()) {
      if (!meetingIds.has(meetingId)) fingerprints.delete(meetingId)
    }

    for (const entry of entries) {
      const fingerprint = fingerprintOf(entry)
      if (fingerprint === fingerprints.get(entry.meeting.id)) continue
      // Remembered even when there is no recap to read. In that case the meeting's promises stay
      // as they are until something in the fingerprint changes.
      fingerprints.set(entry.meeting.id, fingerprint)
      const recap = conversationOf(entry)
      if (recap) reconcile(entry, recap)
    }
  }

  function reconcile(entry: MeetingOfPromises, recap: ConversationRecap) {
    const meetingId = entry.meeting.id
    const ofMeeting = [...promises.values()].filter((promise) => promise.meetingId === meetingId)
    // The reconciling rules get copies with createdAt as a Date, while the stored promises keep
    // their ISO text.
    const { inserts, updates, deletes } = reconcilePromises(
      ofMeeting.map((promise) => ({ ...promise, createdAt: new Date(promise.createdAt) })),
      candidatesOf(entry, recap),
    )

    const at = iso()
    const meetingAt = meetingTime(entry)
    for (const id of deletes) promises.delete(id)
    for (const update of updates) {
      // The update is merged into the stored object, so fields it does not carry keep their
      // values. The empty object makes an id that is not in the book a harmless no-op.
      Object.assign(promises.get(update.id) ?? {}, update, { updatedAt: at })
    }
    // This reaches promises whose wording did not change too, since the meeting's time alone can
    // be the reason for the reconcile. New ones get the time as they are inserted.
    for (const promise of ofMeeting) promise.meetingAt = meetingAt
    for (const { direction, text, ownerName, dueDate, personId } of inserts) {
      const id = newId('prm')
      promises.set(id, {
        id,
        meetingId,
        personId,
        direction,
        text,
        ownerName,
        dueDate,
        status: 'open',
        closedAt: null,
        createdAt: at,
        updatedAt: at,
        matchKey: matchKey(text),
        meetingAt,
      })
    }
  }

  /** A promise outlives the person it was made to. */
  const withPerson = (promise: StoredPromise): StoredPromise =>
    promise.personId === null || people.has(promise.personId)
      ? promise
      : { ...promise, personId: null }

  return {
    sync,

    open: (): StoredPromise[] =>
      [...promises.values()].filter(({ status }) => status === 'open').map(withPerson),

    list({
      meetingId,
      personId,
      status,
      limit = LIMITS.pageSizeDefault,
      cursor,
    }: PromiseQuery): Page<PromiseRecord> {
      // True when both are missing and also when both are given, so one comparison refuses both
      // mistakes.
      if ((meetingId === undefined) === (personId === undefined)) {
        throw problem('validation_failed', 'Give exactly one of meetingId and personId')
      }
      if (status !== undefined && !STATUSES.includes(status)) {
        throw problem('validation_failed', 'Unknown status')
      }
      if (!Number.isInteger(limit) || limit < 1 || limit > LIMITS.pageSizeMax) {
        throw problem('validation_failed', `limit must be 1 to ${LIMITS.pageSizeMax}`)
      }
      // A cursor is "pr." and a position in the sorted list, so "pr.20" continues at the
      // twenty-first promise.
      if (cursor !== undefined && !/^pr\.\d+$/.test(cursor)) {
        throw problem('validation_failed', 'Unknown cursor')
      }

      sync()
      // The person is cleared before the filter runs, so promises to a deleted person are no
      // longer found by that personId, only by their meeting.
      const matching = [...promises.values()]
        .map(withPerson)
        .filter((promise) =>
          meetingId === undefined ? promise.personId === personId : promise.meetingId === meetingId,
        )
        .filter((promise) => status === undefined || promise.status === status)
        .sort(promiseOrder)
      const start = cursor === undefined ? 0 : Number(cursor.slice('pr.'.length))
      // With 45 matches and a limit of 20, the cursor "pr.20" gives start 20 and end 40, and the
      // next cursor is "pr.40". That page ends at 60, which is past 45, so its cursor is null.
      const end = start + limit
      return {
        items: matching.slice(start, end).map(promiseRecord),
        nextCursor: end < matching.length ? `pr.${end}` : null,
      }
    },

    update(promiseId: string, status: PromiseStatus): PromiseRecord {
      if (!STATUSES.includes(status)) throw problem('validation_failed', 'Unknown status')
      sync()
      const promise = promises.get(promiseId)
      if (!promise) throw problem('not_found', 'Promise not found')

      // Setting the status it already has changes nothing, not even updatedAt.
      if (status !== promise.status) {
        // A closed promise cannot go straight from done to dropped or back; it has to be opened in
        // between.
        if (status !== 'open' && promise.status !== 'open') {
          throw problem('invalid_state', 'Reopen the promise before changing how it was closed.')
        }
        promise.status = status
        promise.updatedAt = iso()
        promise.closedAt = status === 'open' ? null : promise.updatedAt
      }
      return promiseRecord(withPerson(promise))
    },
  }
}

/** The promise as the app knows it. */
export function promiseRecord({
  matchKey: _matchKey,
  meetingAt: _meetingAt,
  ...record
}: StoredPromise): PromiseRecord {
  return record
}

/** Only a conversation with other people makes promises; a team meeting has action items. */
function conversationOf({ meeting, recap }: MeetingOfPromises): ConversationRecap | null {
  // Both kinds are checked, so neither an internal meeting nor an internal recap yields promises.
  if (meeting.kind === 'internal' || !recap) return null
  return recap.content.kind === 'internal' ? null : recap.content
}

function fingerprintOf(entry: MeetingOfPromises): string {
  const { meeting, recap } = entry
  // Whatever reconcile takes from an entry must show up here, or a change to it goes unnoticed.
  // The people are listed because promises are matched to them, and the time because it is copied
  // onto each promise.
  return JSON.stringify([
    recap?.id ?? null,
    recap?.version ?? null,
    recap?.updatedAt ?? null,
    meeting.people.map(({ id }) => id),
    conversationOf(entry) !== null,
    meetingTime(entry),
  ])
}

function candidatesOf({ meeting }: MeetingOfPromises, recap: ConversationRecap) {
  const mine = recap.myPromises.map((promise) => ({
    ...promise,
    direction: 'mine' as const,
    ownerName: null,
  }))
  // Trimming can leave an owner empty, and the || turns that into null just like a missing owner.
  const theirs = (recap.theirPromises ?? []).map(({ owner, ...promise }) => ({
    ...promise,
    direction: 'theirs' as const,
    ownerName: owner?.trim().slice(0, OWNER_NAME_MAX) || null,
  }))
  return [...mine, ...theirs]
    .map(({ direction, text, ownerName, dueDate }) => ({
      direction,
      text: text.trim(),
      ownerName,
      dueDate: realDate(dueDate),
      personId: promisePersonFor(direction, ownerName, meeting.people),
    }))
    .filter(({ text }) => text !== '')
}

function realDate(date: string | null): string | null {
  const parsed = date === null ? null : CalendarDate.parse(date)
  // A date that does not parse becomes no date, so the promise itself is kept.
  return parsed?.ok ? parsed.value : null
}

/** What is still open first, then what is due first. */
export function promiseOrder(a: PromiseRecord, b: PromiseRecord): number {
  if (a.status !== b.status) return STATUSES.indexOf(a.status) - STATUSES.indexOf(b.status)
  // Promises without a date follow the dated ones of the same status: one due 2026-11-20 comes
  // before one due 2026-12-01, and both before one with null.
  if (a.dueDate !== b.dueDate) {
    if (a.dueDate === null) return 1
    return b.dueDate === null ? -1 : compareTexts(a.dueDate, b.dueDate)
  }
  // The id settles what is still equal. Paging by position needs an order that is the same on each
  // call.
  return compareTexts(a.createdAt, b.createdAt) || compareTexts(a.id, b.id)
}
