import { notifications } from '@/platform/notices/notifications'

import { notificationIdFor } from './planReminderSync'
import {
  type ReminderScheduler,
  type ReminderToRing,
  systemReminderScheduler,
} from './reminderScheduler'
import { isReminderSyncSuspended, remindersOfLeavingAccount } from './reminderSync'

/** "past": its time is over. "denied": notifications are off for Orvo. */
export type NewReminderOutcome = 'scheduled' | 'past' | 'denied'

/**
 * Sets the notification of a reminder that the user has just made, asking for the permission if need
 * be. Rejects when the system refuses to take it.
 */
export async function scheduleNewReminder(
  reminder: ReminderToRing,
  scheduler: ReminderScheduler = systemReminderScheduler,
  now: Date = new Date(),
): Promise<NewReminderOutcome> {
  if (!(Date.parse(reminder.dueAt) > now.getTime())) return 'past'
  // A browser rings nothing; the account's phone does.
  if (scheduler === systemReminderScheduler && !notifications.areSupported) return 'scheduled'

  const accountsLeft = remindersOfLeavingAccount.count()
  if ((await scheduler.permission(true)) !== 'granted') return 'denied'
  const identifier = notificationIdFor(reminder)
  await scheduler.schedule(identifier, reminder)
  // Whoever made it signed out while it was being saved, or while the system was asking.
  const hasLeft = isReminderSyncSuspended() || remindersOfLeavingAccount.count() !== accountsLeft
  if (hasLeft) await scheduler.cancel(identifier)
  return 'scheduled'
}
