import { describeError } from '@/foundations/errors/errorTexts'
import {
  channelFor,
  ensureNotificationChannels,
} from '@/foundations/notifications/notificationChannels'
import {
  type NotificationAnswer,
  notificationPermission,
} from '@/foundations/notifications/notificationPermission'
import { notifications } from '@/platform/notices/notifications'
import { keyValueStore } from '@/platform/storage/keyValueStore'

import type { PlannedNudge } from './planNudges'

export const NUDGE_HISTORY_KEY = 'orvo.dailyNudge.history'

/** For each date the instant of the nudge that was set for it. */
export type NudgeHistory = Record<string, string>

/** What the daily nudge needs of the device. */
export type NudgeScheduler = {
  permission(ask: boolean): Promise<NotificationAnswer>
  schedule(nudge: PlannedNudge): Promise<void>
  cancel(identifier: string): Promise<void>
  /** Everything of the app that has yet to ring, not only nudges. */
  pendingIds(): Promise<string[]>
  history(): Promise<NudgeHistory>
  saveHistory(history: NudgeHistory): Promise<void>
}

export const systemNudgeScheduler: NudgeScheduler = {
  permission: notificationPermission,
  async schedule({ id, date, at, body }) {
    await ensureNotificationChannels()
    await notifications.plan({
      identifier: id,
      body,
      data: { kind: 'today', date },
      at,
      ...channelFor('nudge'),
    })
  },
  cancel: (identifier) => notifications.cancel(identifier),
  pendingIds: () => notifications.plannedIds(),
  history: async () => parseNudgeHistory(await keyValueStore.get(NUDGE_HISTORY_KEY)),
  saveHistory: (history) => keyValueStore.set(NUDGE_HISTORY_KEY, JSON.stringify(history)),
}

/** A damaged history is an empty one: at worst a day is nudged twice, not never again. */
export function parseNudgeHistory(stored: string | null): NudgeHistory {
  if (stored === null) return {}
  let value: unknown
  try {
    value = JSON.parse(stored)
  } catch (error) {
    console.warn(
      `[nudge] could not read which nudges already rang; starting over: ${describeError(error)}`,
    )
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return {}
  return Object.fromEntries(
    Object.entries(value).filter(
      (entry): entry is [string, string] => typeof entry[1] === 'string',
    ),
  )
}
