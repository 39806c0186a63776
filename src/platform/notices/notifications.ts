import * as Native from 'expo-notifications'
import { Platform } from 'react-native'

import type { NotificationPermission, Notifications } from './notifications.types'

export const notifications: Notifications = {
  areSupported: true,
  async setChannel({ id, name, description, importance }) {
    if (Platform.OS !== 'android') return
    await Native.setNotificationChannelAsync(id, {
      name,
      description,
      importance:
        importance === 'high' ? Native.AndroidImportance.HIGH : Native.AndroidImportance.DEFAULT,
      sound: 'default',
      enableVibrate: true,
      showBadge: false,
    })
  },
  permission: async () => readable(await Native.getPermissionsAsync()),
  ask: async () =>
    readable(
      await Native.requestPermissionsAsync({
        ios: { allowAlert: true, allowSound: true, allowBadge: false },
        android: {},
      }),
    ),
  show: (content, trigger) =>
    Native.scheduleNotificationAsync({ content: { ...content, sound: 'default' }, trigger }),
  dismiss: (identifier) => Native.dismissNotificationAsync(identifier),
  async plan({ identifier, title, body, data, at, channelId }) {
    await Native.scheduleNotificationAsync({
      identifier,
      content: { title, body, data, sound: 'default' },
      trigger: { type: Native.SchedulableTriggerInputTypes.DATE, date: at, channelId },
    })
  },
  cancel: (identifier) => Native.cancelScheduledNotificationAsync(identifier),
  plannedIds: async () =>
    (await Native.getAllScheduledNotificationsAsync()).map(({ identifier }) => identifier),
  presentWhileOpen: (isShown, onFailure) =>
    Native.setNotificationHandler({
      async handleNotification({ request }) {
        const shown = isShown(request.identifier)
        return {
          shouldShowBanner: shown,
          shouldShowList: shown,
          shouldPlaySound: shown,
          shouldSetBadge: false,
        }
      },
      handleError: onFailure,
    }),
  openedBy: () => Native.getLastNotificationResponse()?.notification.request.identifier ?? null,
  clearOpenedBy: () => Native.clearLastNotificationResponse(),
  onTap(tapped) {
    const taps = Native.addNotificationResponseReceivedListener(({ notification }) =>
      tapped(notification.request.identifier),
    )
    return () => taps.remove()
  },
}

const readable = (found: Native.NotificationPermissionsStatus): NotificationPermission => ({
  // iOS may allow quiet notifications on trial, before it has asked.
  granted: found.granted || found.ios?.status === Native.IosAuthorizationStatus.PROVISIONAL,
  canAskAgain: found.canAskAgain,
})
