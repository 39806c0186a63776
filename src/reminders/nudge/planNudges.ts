import type { TodayPayload } from '@/foundations/api/meetingRecords'
import {
  addDaysToDate,
  calendarDateInZone,
  localDateTimeToInstant,
} from '@/foundations/time/calendarDates'

import { laterItems, nudgeText, todayItems } from './nudgeText'

export const NUDGE_PREFIX = 'orvo-today:'
/** Today included: should Orvo stay closed for a week, it still nudges. */
export const NUDGE_DAYS = 7

export type PlannedNudge = { id: string; date: string; at: Date; body: string }

export const nudgeId = (date: string): string => `${NUDGE_PREFIX}${date}`
export const isNudgeNotification = (identifier: string): boolean =>
  identifier.startsWith(NUDGE_PREFIX)

type NudgeOccasion = {
  today: TodayPayload
  /** Dates whose nudge has rung already. */
  rang?: ReadonlySet<string>
  time: string
  zone: string
  now: Date
}

/** The nudges of the coming days, earliest first. A day with nothing to say gets none. */
export function planNudges({ today, rang, time, zone, now }: NudgeOccasion): PlannedNudge[] {
  const currentDate = calendarDateInZone(now, zone)
  if (today.date !== currentDate) return []
  const days = Array.from({ length: NUDGE_DAYS }, (_, ahead) => addDaysToDate(currentDate, ahead))
  return days.flatMap((date) => {
    const at = localDateTimeToInstant(date, time, zone)
    if (at <= now || rang?.has(date)) return []
    const items = date === currentDate ? todayItems(today, date) : laterItems(today, date)
    return items.length > 0 ? [{ id: nudgeId(date), date, at, body: nudgeText(items) }] : []
  })
}

/** Two nudges of one day with the same signature are the same notification. */
export const nudgeSignature = ({ at, body }: Pick<PlannedNudge, 'at' | 'body'>): string =>
  `${at.toISOString()}|${body}`

/** What brings the device's nudges in step with the plan. `set` remembers what stands behind each. */
export function planNudgeSync(
  plan: readonly PlannedNudge[],
  pendingIds: readonly string[],
  set: ReadonlyMap<string, string>,
): { cancel: string[]; schedule: PlannedNudge[] } {
  const pending = new Set(pendingIds.filter(isNudgeNotification))
  const planned = new Set(plan.map(({ id }) => id))
  return {
    cancel: [...pending].filter((id) => !planned.has(id)),
    schedule: plan.filter(
      (nudge) => !pending.has(nudge.id) || set.get(nudge.id) !== nudgeSignature(nudge),
    ),
  }
}
