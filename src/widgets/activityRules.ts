import type { ActivityProps } from '@/platform/homeScreen.types'

export type ActivityStart = { kind: 'meeting' | 'debrief'; startedAt: string }
export type ActivityState = { elapsedMs: number; paused: boolean }

/** The clock outside the app runs by itself, so a small difference is not worth an update. */
export const DRIFT_TOLERANCE_MS = 2000
/** An activity that has heard nothing for so long no longer claims that Orvo records. */
export const STALE_AFTER_MS = 240_000
export const HEARTBEAT_MS = 60_000

export const titleFor = (kind: ActivityStart['kind']): string =>
  kind === 'debrief' ? 'Debrief' : 'Recording'

export function initialProps({ kind, startedAt }: ActivityStart, now: number): ActivityProps {
  const startMs = Date.parse(startedAt)
  return { title: titleFor(kind), timerStartMs: startMs <= now ? startMs : now, pausedAtMs: null }
}

export function propsFor(
  { kind }: ActivityStart,
  { elapsedMs, paused }: ActivityState,
  now: number,
): ActivityProps {
  const recordedMs = Number.isFinite(elapsedMs) ? Math.max(0, elapsedMs) : 0
  return {
    title: titleFor(kind),
    timerStartMs: now - recordedMs,
    pausedAtMs: paused ? now : null,
  }
}

export function shouldSendUpdate(last: ActivityProps, next: ActivityProps): boolean {
  if (last.title !== next.title) return true
  if ((last.pausedAtMs === null) !== (next.pausedAtMs === null)) return true
  return Math.abs(shownBy(last) - shownBy(next)) > DRIFT_TOLERANCE_MS
}

/** Two clocks that both stand still, or both run, show the same when these are equal. */
const shownBy = ({ timerStartMs, pausedAtMs }: ActivityProps) => (pausedAtMs ?? 0) - timerStartMs

export const heartbeatDue = (lastSentAt: number, now: number): boolean =>
  now - lastSentAt >= HEARTBEAT_MS

export const staleDateFor = (now: number): Date => new Date(now + STALE_AFTER_MS)
