/*
 * Compares the nudges pending on the device with those planned from Today, then cancels and sets
 * what differs. A sync waits for a leaving account's nudges to go, reads the device, cancels,
 * writes the history and only then sets new nudges. The stored history tells which days have rung,
 * and `signatures` tells what stands behind a pending identifier. `isStopped` is asked again
 * between these steps, so that an account that leaves midway gets no further nudges.
 */
import type { TodayPayload } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import type { NotificationAnswer } from '@/foundations/notifications/notificationPermission'
import { logFailure } from '@/foundations/reporting/logFailure'
import { addDaysToDate, calendarDateInZone } from '@/foundations/time/calendarDates'

import { eachInTurn } from '../eachInTurn'
import { createLeavingAccount } from '../leavingAccount'
import { type NudgeHistory, type NudgeScheduler, systemNudgeScheduler } from './nudgeScheduler'
import {
  isNudgeNotification,
  nudgeId,
  nudgeSignature,
  type PlannedNudge,
  planNudges,
  planNudgeSync,
} from './planNudges'

const HISTORY_DAYS = 7

export type NudgeSyncInput = {
  enabled: boolean
  today: TodayPayload | null
  time: string
  zone: string
  now: Date
}

export type NudgeSyncResult = {
  scheduled: number
  cancelled: number
  permission: NotificationAnswer
  /** The account left before the sync was through. */
  stopped?: true
  /** The day has turned, and Today does not know the new one yet. */
  stale?: true
  /** Without its history nothing is set: a day that has been nudged could be nudged again. */
  historyUnavailable?: true
}

/**
 * Look at `stopped` before the rest: the counts stay zero even if something was set or cancelled
 * before the stop, and `denied` is not the system's answer.
 */
const STOPPED: NudgeSyncResult = {
  scheduled: 0,
  cancelled: 0,
  permission: 'denied',
  stopped: true,
}

export class NudgeSyncError extends Error {
  override name = 'NudgeSyncError'
  constructor(what: string, errors: readonly unknown[]) {
    // Just the first error is named, so `errors` must not be empty; both places that throw this
    // check the length first.
    super(`${what}: ${describeError(errors[0])}`, { cause: errors[0] })
  }
}

/** What was last set under each identifier in this run of the app. */
const signatures = new Map<string, string>()

/** Brings the device's daily nudges in step with Today and with the user's choice. */
export async function syncNudges(
  { enabled, today, time, zone, now }: NudgeSyncInput,
  scheduler: NudgeScheduler = systemNudgeScheduler,
  isStopped: () => boolean = () => false,
): Promise<NudgeSyncResult> {
  // Otherwise the clearing for the previous account could still run and take the new account's
  // nudges with it.
  await nudgesOfLeavingAccount.gone()
  if (isStopped()) return STOPPED
  const currentDate = calendarDateInZone(now, zone)
  // Only while nudges are enabled: switching them off must cancel them even when Today is out of
  // date.
  if (enabled && today && today.date !== currentDate) {
    const permission = await scheduler.permission(false)
    return isStopped() ? STOPPED : { scheduled: 0, cancelled: 0, permission, stale: true }
  }

  const history = await readHistory(scheduler)
  if (isStopped()) return STOPPED
  const pendingIds = await scheduler.pendingIds()
  if (isStopped()) return STOPPED
  const permission = await scheduler.permission(false)
  if (isStopped()) return STOPPED

  const withoutHistory = (cancels: Awaited<ReturnType<typeof cancelEach>>): NudgeSyncResult => {
    // Failed cancels throw here, even if the account has left in the meantime.
    throwIfAnyFailed(cancels.errors)
    if (isStopped()) return STOPPED
    return { scheduled: 0, cancelled: cancels.done.length, permission, historyUnavailable: true }
  }
  // Null means unreadable; an empty history goes on as usual. Switched off, the nudges can go
  // without a history. Switched on, the pending ones are left as they are.
  if (!history) {
    const unwanted = enabled ? [] : pendingIds.filter(isNudgeNotification)
    return withoutHistory(await cancelEach(unwanted, scheduler, isStopped))
  }

  // The history also holds nudges still to come. Saved as 23:30 UTC, a day counts as rung from
  // 23:30 on, not before.
  const rang = Object.entries(history).filter(([, at]) => Date.parse(at) <= now.getTime())
  const rangOn = new Set(rang.map(([date]) => date))
  // Switched off or without Today the plan is empty, which marks the pending nudges for
  // cancelling.
  const plan = enabled && today ? planNudges({ today, rang: rangOn, time, zone, now }) : []
  // `signatures` is empty when the app starts, so the first sync sets each planned nudge again,
  // even one that is pending.
  const { cancel, schedule } = planNudgeSync(plan, pendingIds, signatures)
  // Android may ring late: a nudge whose time has come can still be on its way.
  const late = new Set(enabled ? rang.map(([date]) => nudgeId(date)) : [])
  // The plan leaves out days that have rung, so their late nudges turn up in `cancel` and are
  // spared here. Switched off, `late` is empty and they go too.
  const unwanted = cancel.filter((id) => !late.has(id))
  const cancels = await cancelEach(unwanted, scheduler, isStopped)
  if (isStopped()) return STOPPED

  // Written before anything is set: a nudge that rings while Orvo is closed must be known of.
  const oldest = addDaysToDate(currentDate, -HISTORY_DAYS)
  // Without permission nothing gets set, so nothing may be noted either: the day would later count
  // as rung.
  const planned = permission === 'granted' ? plan : []
  // Days to come are taken from the new plan alone, and rung ones are kept for a week. Dates
  // compare as text: on 2026-03-12 the entry of 2026-03-05 stays and that of the 4th goes.
  const nextHistory: NudgeHistory = Object.fromEntries([
    ...rang.filter(([date]) => date >= oldest),
    ...planned.map(({ date, at }) => [date, at.toISOString()]),
  ])
  const isSaved = await saveHistory(nextHistory, scheduler)
  if (isStopped()) return STOPPED
  if (!isSaved) return withoutHistory(cancels)

  const schedules = await eachInTurn(
    permission === 'granted' ? schedule : [],
    (nudge) => setNudge(nudge, scheduler, isStopped),
    () => !isStopped(),
  )
  // If a nudge for 18:30 failed and its day stayed in the history, it would count as rung from
  // then on, and a later time chosen that evening would bring none.
  if (schedules.failed.length > 0 && !isStopped()) {
    await forgetDates(nextHistory, schedules.failed, scheduler)
  }
  // Failed cancels wait until here, so they do not keep the new nudges from being set.
  throwIfAnyFailed([...cancels.errors, ...schedules.errors])
  if (isStopped()) return STOPPED
  return { scheduled: schedules.done.length, cancelled: cancels.done.length, permission }
}

function throwIfAnyFailed(errors: readonly unknown[]) {
  if (errors.length === 0) return
  throw new NudgeSyncError(`Daily nudges partly synced (${errors.length} failed)`, errors)
}

async function setNudge(
  nudge: PlannedNudge,
  scheduler: NudgeScheduler,
  isStopped: () => boolean,
): Promise<void> {
  await scheduler.schedule(nudge)
  // Noted only after the device took the nudge; after a failure the next sync still sees a
  // difference and tries again.
  signatures.set(nudge.id, nudgeSignature(nudge))
  // The account may have left while the nudge was being set, so it is taken back at once.
  if (isStopped()) await cancelNudge(nudge.id, scheduler)
}

async function cancelNudge(identifier: string, scheduler: NudgeScheduler): Promise<void> {
  await scheduler.cancel(identifier)
  signatures.delete(identifier)
}

const cancelEach = (
  identifiers: readonly string[],
  scheduler: NudgeScheduler,
  isStopped: () => boolean = () => false,
) =>
  eachInTurn(
    identifiers,
    (id) => cancelNudge(id, scheduler),
    () => !isStopped(),
  )

async function readHistory(scheduler: NudgeScheduler): Promise<NudgeHistory | null> {
  try {
    return await scheduler.history()
  } catch (error) {
    console.warn(
      `[nudge] could not read which nudges already rang; nothing new is scheduled: ${describeError(error)}`,
    )
    return null
  }
}

async function saveHistory(history: NudgeHistory, scheduler: NudgeScheduler): Promise<boolean> {
  try {
    await scheduler.saveHistory(history)
    return true
  } catch (error) {
    console.warn(
      `[nudge] could not save which nudges are set; nothing new is scheduled: ${describeError(error)}`,
    )
    return false
  }
}

/** Nudges that could not be set never ring, so their days are tried again. */
async function forgetDates(
  history: NudgeHistory,
  nudges: readonly PlannedNudge[],
  scheduler: NudgeScheduler,
): Promise<void> {
  const dates = new Set(nudges.map(({ date }) => date))
  try {
    await scheduler.saveHistory(
      Object.fromEntries(Object.entries(history).filter(([date]) => !dates.has(date))),
    )
  } catch (error) {
    // Only logged, as `syncNudges` goes on to throw for the nudges that failed.
    console.warn(`[nudge] could not take failed nudges out of the history: ${describeError(error)}`)
  }
}

export async function cancelAllNudges(
  scheduler: NudgeScheduler = systemNudgeScheduler,
): Promise<number> {
  // Goes by what is pending on the device, not by `signatures`, so nudges set in an earlier run
  // are found too. The history stays as it is.
  const ids = (await scheduler.pendingIds()).filter(isNudgeNotification)
  const { errors } = await cancelEach(ids, scheduler)
  if (errors.length > 0) {
    throw new NudgeSyncError(`Could not cancel ${errors.length} daily nudges`, errors)
  }
  return ids.length
}

/**
 * Joins both sides: `forgetNudges` starts the clearing, which waits for the running sync to end,
 * and `syncNudges` waits for the clearing.
 */
const nudgesOfLeavingAccount = createLeavingAccount(() => cancelAllNudges())

/** Takes away the nudges of an account that leaves. Only the log hears of a failure. */
export const forgetNudges = (running?: Promise<unknown>): Promise<void> =>
  nudgesOfLeavingAccount
    .leave(running)
    .catch((error: unknown) =>
      logFailure(
        '[nudge] could not remove the daily nudges of the account that signed out',
        error,
        'nudge.cancel',
      ),
    )
