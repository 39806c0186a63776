/*
 * Keeps the last reported notification permission in a store outside React, which components
 * follow through the hook.
 */
import { useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import type { NotificationAnswer } from '@/foundations/notifications/notificationPermission'

/** null while nobody has looked. */
const permission = createStore<NotificationAnswer | null>(null)

/** Whether the nudge of this account may ring. */
export function reportNudgePermission(answer: NotificationAnswer | null): void {
  // Repeating an answer does nothing, so the warning comes once per change: denied, denied,
  // granted, denied warns twice.
  if (answer === permission.get()) return
  if (answer === 'denied') {
    console.warn('[nudge] notifications are off for Orvo; the daily nudge cannot ring')
  }
  permission.set(answer)
}

export const useNudgePermission = (): NotificationAnswer | null =>
  useSyncExternalStore(permission.subscribe, permission.get, permission.get)
