import { notifications } from '@/platform/notices/notifications'

import { ensureNotificationChannels } from './notificationChannels'

export type NotificationAnswer = 'granted' | 'denied'

/** Whether notifications may ring. With `ask` the system puts its question, if it still would. */
export async function notificationPermission(ask: boolean): Promise<NotificationAnswer> {
  const known = await notifications.permission()
  if (known.granted) return 'granted'
  if (!ask || !known.canAskAgain) return 'denied'
  // Android puts its question only to an app that has a channel.
  await ensureNotificationChannels()
  return (await notifications.ask()).granted ? 'granted' : 'denied'
}
