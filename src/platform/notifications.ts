import * as Native from 'expo-notifications'
import { Platform } from 'react-native'

import type { NotificationPermission, Notifications } from './notifications.types'

export const notifications: Notifications = {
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
}

const readable = (found: Native.NotificationPermissionsStatus): NotificationPermission => ({
  // iOS may allow quiet notifications on trial, before it has asked.
  granted: found.granted || found.ios?.status === Native.IosAuthorizationStatus.PROVISIONAL,
  canAskAgain: found.canAskAgain,
})
