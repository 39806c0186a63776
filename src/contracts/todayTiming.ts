import { LIMITS } from './limits'
import type { PromiseDirection, PromiseStatus } from './promises'
import { CalendarDate, type DateText } from './time/calendarDate'
import { calendarDateInZone, startOfDayInZone, type ZoneName } from './time/localTimes'

/** What Today may ask about a meeting, and a person may wave away. */
export const FOLLOWUP_SKIP_PROMPTS = ['followup', 'next_step'] as const

const TIMINGS = ['overdue', 'today', 'soon', 'undated'] as const
export type PromiseTiming = (typeof TIMINGS)[number]

export type TimedPromise = {
  readonly id: string
  readonly direction: PromiseDirection
  readonly status: PromiseStatus
  readonly dueDate: DateText | null
  readonly meetingAt: Date
  readonly createdAt: Date
}

type MeetingFacts = {
  readonly kind: string
  readonly status: string
  readonly meetingAt: Date
  readonly personCount: number
}
export type MetFacts = MeetingFacts & {
  readonly followup: { readonly sent: boolean; readonly skippedAt: Date | null } | null
}
export type NextStepFacts = MeetingFacts & {
  readonly recapHasNoNextStep: boolean
  readonly hasReminder: boolean
  readonly nextStepSkippedAt: Date | null
}

export type GoneQuietEntry = {
  readonly id: string
  readonly priority: boolean
  readonly owesOverdue: boolean
  readonly rhythmDueAt: Date
}

export const todayWindow = (today: DateText, zone: ZoneName) => ({
  today,
  start: startOfDayInZone(today, zone),
  end: startOfDaysAgo(today, -1, zone),
})

export const startOfDaysAgo = (today: DateText, days: number, zone: ZoneName): Date =>
  startOfDayInZone(CalendarDate.addDays(today, -days), zone)

/** Meetings before this instant no longer matter to Today. */
export const todayMeetingHorizon = (today: DateText, zone: ZoneName): Date =>
  startOfDaysAgo(
    today,
    Math.max(LIMITS.todayPromiseUndatedDays, LIMITS.todayNoNextStepDays, LIMITS.todayMetDays),
    zone,
  )

/** Where an open promise stands today, or null when it is too far off to speak of. */
export function promiseTiming(
  promise: Pick<TimedPromise, 'status' | 'dueDate' | 'meetingAt'>,
  today: DateText,
  zone: ZoneName,
): PromiseTiming | null {
  if (promise.status !== 'open') return null
  if (promise.dueDate === null)
    return happenedWithin(LIMITS.todayPromiseUndatedDays, promise.meetingAt, today, zone)
      ? 'undated'
      : null
  const daysLeft = CalendarDate.daysBetween(today, promise.dueDate)
  if (daysLeft === 0) return 'today'
  if (daysLeft < 0) return -daysLeft <= LIMITS.todayPromiseOverdueDays ? 'overdue' : null
  return daysLeft <= LIMITS.todayPromiseAheadDays ? 'soon' : null
}

/** The promises that Today shows: the most pressing first, and one's own before those of others. */
export function promisesForToday<Shown extends TimedPromise>(
  promises: readonly Shown[],
  today: DateText,
  zone: ZoneName,
): Shown[] {
  return promises
    .flatMap((promise) => {
      const timing = promiseTiming(promise, today, zone)
      return timing ? [{ promise, timing }] : []
    })
    .sort(
      (a, b) =>
        TIMINGS.indexOf(a.timing) - TIMINGS.indexOf(b.timing) ||
        (a.timing === 'undated'
          ? b.promise.meetingAt.getTime() - a.promise.meetingAt.getTime()
          : inTextOrder(a.promise.dueDate ?? '', b.promise.dueDate ?? '')) ||
        trueFirst(a.promise.direction === 'mine', b.promise.direction === 'mine') ||
        a.promise.createdAt.getTime() - b.promise.createdAt.getTime() ||
        inTextOrder(a.promise.id, b.promise.id),
    )
    .map(({ promise }) => promise)
}

export const isOverdueMine = (
  promise: Pick<TimedPromise, 'direction' | 'status' | 'dueDate' | 'meetingAt'>,
  today: DateText,
  zone: ZoneName,
): boolean => promise.direction === 'mine' && promiseTiming(promise, today, zone) === 'overdue'

/** Met today or yesterday, with a follow-up still to send. */
export const isMetRecently = (meeting: MetFacts, today: DateText, zone: ZoneName): boolean =>
  isWithPeople(meeting) &&
  meeting.status !== 'awaiting_upload' &&
  meeting.status !== 'failed' &&
  happenedWithin(LIMITS.todayMetDays, meeting.meetingAt, today, zone) &&
  (meeting.followup === null || (!meeting.followup.sent && meeting.followup.skippedAt === null))

/** A finished conversation from which nothing follows yet. */
export const needsNextStep = (meeting: NextStepFacts, today: DateText, zone: ZoneName): boolean =>
  isWithPeople(meeting) &&
  meeting.status === 'ready' &&
  happenedWithin(LIMITS.todayNoNextStepDays, meeting.meetingAt, today, zone) &&
  meeting.recapHasNoNextStep &&
  !meeting.hasReminder &&
  meeting.nextStepSkippedAt === null

export const orderGoneQuiet = <Entry extends GoneQuietEntry>(entries: readonly Entry[]): Entry[] =>
  [...entries].sort(
    (a, b) =>
      trueFirst(a.priority, b.priority) ||
      trueFirst(a.owesOverdue, b.owesOverdue) ||
      a.rhythmDueAt.getTime() - b.rhythmDueAt.getTime() ||
      inTextOrder(a.id, b.id),
  )

const isWithPeople = ({ kind, personCount }: MeetingFacts) =>
  kind === 'networking' && personCount > 0

/** Counts the day itself: within 2 days means today or yesterday. */
function happenedWithin(days: number, at: Date, today: DateText, zone: ZoneName): boolean {
  const daysAgo = CalendarDate.daysBetween(calendarDateInZone(at, zone), today)
  return daysAgo >= 0 && daysAgo < days
}

const trueFirst = (a: boolean, b: boolean) => Number(b) - Number(a)
const inTextOrder = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0)
