import type { Notifications } from './notifications.types'

export const notifications: Notifications = {
  areSupported: false,
  setChannel: async () => {},
  permission: async () => ({ granted: false, canAskAgain: false }),
  ask: async () => ({ granted: false, canAskAgain: false }),
  show: async () => '',
  dismiss: async () => {},
  plan: async () => {},
  cancel: async () => {},
  plannedIds: async () => [],
  presentWhileOpen: () => {},
  openedBy: () => null,
  clearOpenedBy: () => {},
  onTap: () => () => {},
}
