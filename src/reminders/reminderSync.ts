/*
 * Compares the account's scheduled reminders with the notifications planned on the device, then
 * cancels the outdated ones and sets the missing ones. A switch shared by the module stops the
 * setting around a sign-out and tells its listeners when the account stays after all. What has
 * been set in this run is remembered across syncs, and the reminders of an account that is leaving
 * are cleared before a new sync reads the device.
 */
import type { Page } from '@/foundations/api/accountRecords'
import type { Reminder } from '@/foundations/api/meetingRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { createStore } from '@/foundations/createStore'
import { describeError } from '@/foundations/errors/errorTexts'
import type { NotificationAnswer } from '@/foundations/notifications/notificationPermission'

import { eachInTurn } from './eachInTurn'
import { createLeavingAccount } from './leavingAccount'
import { isReminderNotification, notificationIdFor, planReminderSync } from './planReminderSync'
import { type ReminderScheduler, systemReminderScheduler } from './reminderScheduler'

export const REMINDER_PAGE_SIZE = 100

const suspension = createStore(false)

/** From here on no reminder is set: its account is about to sign out, or has left. */
export const suspendReminderSync = () => suspension.set(true)
/** The account stays after all, so whatever was left out is set now. */
export const resumeReminderSync = () => suspension.set(false)

export const isReminderSyncSuspended = suspension.get

export const onReminderSyncResumed = (resumed: () => void): (() => void) =>
  suspension.subscribe(() => {
    // The store also reports the suspending, which must not start a sync.
    if (!suspension.get()) resumed()
  })

export type ReminderSyncOutcome = {
  scheduled: number
  cancelled: number
  permission: NotificationAnswer
  /** Reminders still to come, set or not. */
  due: number
  overflow: number
  unreadable: number
}

/** Every reminder is set once in each run of the app: a forced stop may have taken its alarm. */
const setInThisRun = new Set<string>()

/** Brings the device's notifications in step with the account's scheduled reminders. */
export async function syncReminderNotifications(
  api: Pick<OrvoApi, 'listReminders'>,
  scheduler: ReminderScheduler,
  now: Date,
  firstPage: Page<Reminder> | null,
  isStopped: () => boolean = () => false,
): Promise<ReminderSyncOutcome> {
  // Has to come before the identifiers are read, or the plan would rest on notifications that are
  // about to be removed.
  await remindersOfLeavingAccount.gone()
  const scheduledIds = await scheduler.scheduledIds()
  const reminders = await allScheduled(api, firstPage)
  const plan = planReminderSync(reminders, scheduledIds, now, setInThisRun)
  const permission = await scheduler.permission(false)

  // Cancels go first, so that the old and the new notification of a changed reminder do not both
  // take up room. They run even when permission is missing or the sync has been stopped.
  const cancels = await eachInTurn(plan.cancel, (id) => scheduler.cancel(id))
  const schedules = await eachInTurn(
    permission === 'granted' ? plan.schedule : [],
    async (reminder) => {
      const identifier = notificationIdFor(reminder)
      await scheduler.schedule(identifier, reminder)
      // Noted only after the system took it; one that failed is not marked and stays open for the
      // next sync.
      setInThisRun.add(identifier)
    },
    () => !suspension.get() && !isStopped(),
  )

  const errors = [...cancels.errors, ...schedules.errors]
  if (errors.length > 0) {
    // Thrown after both loops, so one failure does not undo the rest. The first error travels as
    // the cause.
    throw new Error(
      `Reminder notifications partly synced (${errors.length} failed): ${describeError(errors[0])}`,
      { cause: errors[0] },
    )
  }
  const { due, overflow, unreadable } = plan
  // Cancels that failed have thrown by now, so the planned number holds. The setting may have been
  // cut short by a sign-out, so there the finished ones are counted.
  return {
    scheduled: schedules.done.length,
    cancelled: plan.cancel.length,
    permission,
    due,
    overflow,
    unreadable,
  }
}

async function allScheduled(
  api: Pick<OrvoApi, 'listReminders'>,
  firstPage: Page<Reminder> | null,
): Promise<Reminder[]> {
  // A first page handed in should come from this same request, as its cursor is continued with it.
  const request = { status: 'scheduled', limit: REMINDER_PAGE_SIZE } as const
  let page = firstPage ?? (await api.listReminders(request))
  // A copy, because pushing into the caller's page would change it.
  const reminders = [...page.items]
  while (page.nextCursor) {
    // With 250 reminders and full pages this runs twice, fetching 100 and then 50.
    page = await api.listReminders({ ...request, cursor: page.nextCursor })
    reminders.push(...page.items)
  }
  return reminders
}

export async function cancelAllReminderNotifications(
  scheduler: ReminderScheduler = systemReminderScheduler,
): Promise<number> {
  const ids = (await scheduler.scheduledIds()).filter(isReminderNotification)
  const { errors } = await eachInTurn(ids, (id) => scheduler.cancel(id))
  if (errors.length > 0) {
    throw new Error(
      `Could not cancel ${errors.length} reminder notifications: ${describeError(errors[0])}`,
      { cause: errors[0] },
    )
  }
  return ids.length
}

export const remindersOfLeavingAccount = createLeavingAccount(() =>
  cancelAllReminderNotifications(),
)
