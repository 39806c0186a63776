import type { OpenPromiseItem, PromiseRecord } from '@/foundations/api/meetingRecords'
import {
  daysBetweenDates,
  type Instant,
  relativeDate,
  relativeDayInZone,
} from '@/foundations/time/calendarDates'

import { meetingTitle } from './meetingTitle'
import { firstName } from './peopleWords'

export const YOU_OWE = 'You owe'
export const THEY_OWE_YOU = 'They owe you'
export const PROMISES_SOON_DAYS = 7

type PromiseParties = Pick<PromiseRecord, 'direction' | 'ownerName'>

/** A promise without its final full stops, to stand inside a line. */
export const promiseText = (text: string): string => text.trim().replace(/[.。]+$/, '')

const SPEAKER_LABEL = /^(?:unknown\s+)?(?:speaker|spk)(?:[\s_-]*\d+)?$/i

/** Whether this is only what a transcript calls a voice that nobody has named. */
export const isSpeakerLabel = (name: string | null): boolean =>
  SPEAKER_LABEL.test(name?.trim() ?? '')

export const promiseOwnerName = (name: string | null): string | null =>
  isSpeakerLabel(name) ? null : name?.trim() || null

export function owesYouLabel(name: string | null): string {
  const owner = promiseOwnerName(name)
  return owner ? `${firstName(owner)} owes you` : THEY_OWE_YOU
}

/** Who owes whom. */
export function promiseLead(promise: PromiseParties, personName: string | null): string {
  const person = firstName(personName ?? '')
  if (promise.direction === 'mine') return `${YOU_OWE} ${person || 'them'}`
  return person ? `${person} owes you` : owesYouLabel(promise.ownerName)
}

export const promiseLine = (
  promise: PromiseParties & Pick<PromiseRecord, 'text'>,
  personName: string | null,
): string => `${promiseLead(promise, personName)}: ${promiseText(promise.text)}`

export function promiseDue(dueDate: string | null, today: string): string {
  if (!dueDate) return 'no date'
  const day = relativeDate(dueDate, today)
  return isOverdue(dueDate, today) ? `overdue · was due ${day}` : `due ${day}`
}

/** The whole row for a screen reader. */
export const promiseSpoken = (promise: OpenPromiseItem, today: string): string =>
  `${promiseLine(promise, promise.person?.displayName ?? null)}, ${promiseDue(promise.dueDate, today)}`

export const isOverdue = (dueDate: string | null, today: string): boolean =>
  Boolean(dueDate) && daysBetweenDates(today, dueDate!) < 0

/** Overdue promises count as due soon, too. */
export const isDueSoon = (dueDate: string | null, today: string): boolean =>
  Boolean(dueDate) && daysBetweenDates(today, dueDate!) <= PROMISES_SOON_DAYS

export const yoursFirst = <Item extends Pick<PromiseRecord, 'direction'>>(
  promises: readonly Item[],
): Item[] => [
  ...promises.filter(({ direction }) => direction === 'mine'),
  ...promises.filter(({ direction }) => direction !== 'mine'),
]

type PromiseMeeting = { title?: string | null; context?: string | null }

/** Where a promise was made, with the day. */
export const fromMeeting = (
  meeting: PromiseMeeting & { startedAt: Instant },
  personName: string | null,
  zone: string,
  now: Date,
): string =>
  `${fromConversation(meeting, personName)} · ${relativeDayInZone(meeting.startedAt, zone, now)}`

export function fromConversation(meeting: PromiseMeeting, personName: string | null): string {
  const title = meetingTitle(meeting, personName ? [{ displayName: personName }] : [])
  return `From ${title === 'Conversation' ? 'a conversation' : title}`
}
