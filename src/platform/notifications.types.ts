export type NotificationChannel = {
  id: string
  name: string
  description: string
  importance: 'high' | 'default'
}

export type NotificationPermission = {
  granted: boolean
  /** The system would still show its question. */
  canAskAgain: boolean
}

/**
 * Notifications that the app itself puts on this device. A web page has none: there nobody is asked,
 * the permission is never granted, and nothing throws.
 */
export type Notifications = {
  /** Only Android sorts notifications into channels. */
  setChannel(channel: NotificationChannel): Promise<void>
  permission(): Promise<NotificationPermission>
  /** Asks for alerts and sound, not for a badge. */
  ask(): Promise<NotificationPermission>
  /** Shows it at once and gives back the system's name for it. */
  show(content: { title: string; body: string }, trigger: { channelId: string }): Promise<string>
  /** Takes away one that is on screen. */
  dismiss(identifier: string): Promise<void>
}
