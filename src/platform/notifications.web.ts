import type { Notifications } from './notifications.types'

export const notifications: Notifications = {
  setChannel: async () => {},
  permission: async () => ({ granted: false, canAskAgain: false }),
  ask: async () => ({ granted: false, canAskAgain: false }),
  show: async () => '',
  dismiss: async () => {},
}
