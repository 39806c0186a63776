import type { MetItem, TodayPayload } from '@/foundations/api/meetingRecords'
import { daysBetweenDates, type Instant, relativeDayInZone } from '@/foundations/time/calendarDates'

import { meetingTitle } from './meetingTitle'

/** In the order they stand on Today. */
export const TODAY_SECTIONS = [
  'You met',
  'Next steps due',
  'Promises',
  'No next step agreed',
  'Gone quiet',
] as const

export type TodayNeeds = { followups: number; promisesDue: number; steps: number }

export function todayCount(payload: TodayPayload | null): number {
  if (!payload) return 0
  const { met, nextSteps, promises, noNextStep, quiet } = payload
  return met.length + nextSteps.length + promises.length + noNextStep.length + quiet.length
}

/** What asks for something to be done today. What others owe does not. */
export function todayNeeds(payload: TodayPayload | null, today: string | null): TodayNeeds {
  if (!payload || !today) return { followups: 0, promisesDue: 0, steps: 0 }
  return {
    followups: payload.met.filter(({ followup }) => followup?.status === 'ready').length,
    promisesDue: payload.promises.filter(
      ({ direction, dueDate }) =>
        direction === 'mine' && dueDate && daysBetweenDates(today, dueDate) <= 0,
    ).length,
    steps: payload.nextSteps.length,
  }
}

export function todayNeedsCount(payload: TodayPayload | null, today: string | null): number {
  const { followups, promisesDue, steps } = todayNeeds(payload, today)
  return followups + promisesDue + steps
}

export function todaySummary(payload: TodayPayload | null, today: string | null): string | null {
  const { followups, promisesDue, steps } = todayNeeds(payload, today)
  const parts = [
    followups > 0 && `${followups} ${followups === 1 ? 'follow-up' : 'follow-ups'} to send`,
    promisesDue > 0 && `${promisesDue} ${promisesDue === 1 ? 'promise' : 'promises'} due`,
    steps > 0 && `${steps} ${steps === 1 ? 'next step' : 'next steps'} due`,
  ]
  return parts.filter(Boolean).join(' · ') || null
}

export function todayBadge(count: number): string | undefined {
  if (count <= 0) return undefined
  return count > 99 ? '99+' : String(count)
}

export function todayTabLabel(badge: string | null | undefined): string {
  if (!badge) return 'Today'
  return `Today, ${badge} ${badge === '1' ? 'item' : 'items'}`
}

export const metSubtitle = (
  item: Pick<MetItem, 'title' | 'startedAt' | 'person'>,
  zone: string,
  now: Date,
): string =>
  `${meetingTitle(item, [item.person])} · ${relativeDayInZone(item.startedAt, zone, now)}`

export const metOn = (instant: Instant, zone: string, now: Date): string =>
  `Met ${relativeDayInZone(instant, zone, now)}`
