/*
 * Narrows the device's notifications down to the four calls that reminders need, so that the sync
 * and the setting of a new reminder can be handed another implementation. The system one adds
 * title, channel and data before it passes a reminder on.
 */
import type { Reminder } from '@/foundations/api/meetingRecords'
import {
  channelFor,
  ensureNotificationChannels,
} from '@/foundations/notifications/notificationChannels'
import {
  type NotificationAnswer,
  notificationPermission,
} from '@/foundations/notifications/notificationPermission'
import { notifications } from '@/platform/notices/notifications'

export type ReminderToRing = Pick<Reminder, 'id' | 'dueAt' | 'text' | 'meetingId'>

/** What reminders need of the device. */
export type ReminderScheduler = {
  /**
   * The sync passes false, as it runs without the user having asked for anything; a newly made
   * reminder passes true.
   */
  permission(ask: boolean): Promise<NotificationAnswer>
  schedule(identifier: string, reminder: ReminderToRing): Promise<void>
  cancel(identifier: string): Promise<void>
  /** Everything of the app that has yet to ring, not only reminders. */
  scheduledIds(): Promise<string[]>
}

export const systemReminderScheduler: ReminderScheduler = {
  permission: notificationPermission,
  async schedule(identifier, { id, text, dueAt, meetingId }) {
    // Awaited first, since Android 8 and later shows no notification whose channel does not exist.
    await ensureNotificationChannels()
    await notifications.plan({
      identifier,
      title: 'Orvo reminder',
      body: text,
      data: { reminderId: id, ...(meetingId !== null && { meetingId }) },
      at: new Date(dueAt),
      ...channelFor('reminders'),
    })
  },
  cancel: (identifier) => notifications.cancel(identifier),
  scheduledIds: () => notifications.plannedIds(),
}
