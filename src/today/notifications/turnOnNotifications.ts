import { logFailure } from '@/foundations/reporting/logFailure'
import { openAppSettings } from '@/ui/handoff/openAppSettings'

import { type NotificationAnswer, notificationPermission } from './notificationPermission'

/**
 * Leads to the system's switch, unless the system still puts its own question: on a new iPhone the
 * settings of Orvo hold no such switch before that.
 */
export async function turnOnNotifications(): Promise<void> {
  let answer: NotificationAnswer = 'denied'
  try {
    answer = await notificationPermission(true)
  } catch (error) {
    logFailure('[notifications] could not ask for permission', error, 'notifications.permission')
  }
  if (answer === 'denied') await openAppSettings('notifications')
}
