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

/** Rings later, under an identifier of the app's own; the same identifier again replaces it. */
export type PlannedNotification = {
  identifier: string
  title?: string
  body: string
  /** iOS takes no null in here. */
  data: Record<string, string>
  at: Date
  channelId: string
}

/**
 * Notifications that the app itself puts on this device. A web page has none: there nobody is asked,
 * the permission is never granted, nothing is planned, and nothing throws.
 */
export type Notifications = {
  /** Whether this device can have any. */
  areSupported: boolean
  /** Only Android sorts notifications into channels. */
  setChannel(channel: NotificationChannel): Promise<void>
  permission(): Promise<NotificationPermission>
  /** Asks for alerts and sound, not for a badge. */
  ask(): Promise<NotificationPermission>
  /** Shows it at once and gives back the system's name for it. */
  show(content: { title: string; body: string }, trigger: { channelId: string }): Promise<string>
  /** Takes away one that is on screen. */
  dismiss(identifier: string): Promise<void>
  plan(notification: PlannedNotification): Promise<void>
  /** Takes back one that has not rung yet. */
  cancel(identifier: string): Promise<void>
  /** All of the app's that have not rung yet. */
  plannedIds(): Promise<string[]>
  /** Decides for the whole app which notifications are shown, with sound, while it is open. */
  presentWhileOpen(
    isShown: (identifier: string) => boolean,
    onFailure: (identifier: string, error: unknown) => void,
  ): void
  /** The notification whose tap opened the app, until it is cleared. */
  openedBy(): string | null
  clearOpenedBy(): void
  /** Tells of each tap while the app runs; gives back how to stop listening. */
  onTap(tapped: (identifier: string) => void): () => void
}
