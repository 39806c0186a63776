import {
  type NotificationAnswer,
  notificationPermission,
} from '@/foundations/notifications/notificationPermission'
import { logFailure } from '@/foundations/reporting/logFailure'

import { openAppSettings } from './openAppSettings'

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
