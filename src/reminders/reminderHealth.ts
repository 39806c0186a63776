import { useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'

import type { ReminderSyncOutcome } from './reminderSync'

/** Whether the reminders of this account will ring here, as far as the last sync knows. */
export type ReminderHealth =
  | { state: 'unknown' }
  | { state: 'ok'; outcome: ReminderSyncOutcome }
  | { state: 'failed'; error: unknown }

const health = createStore<ReminderHealth>({ state: 'unknown' })

export const reportReminderHealth = (next: ReminderHealth): void => health.set(next)
export const useReminderHealth = (): ReminderHealth =>
  useSyncExternalStore(health.subscribe, health.get, health.get)
