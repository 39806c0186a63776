import { RECORDING_LIMITS } from '@/foundations/limits/limits'
import { formatLimit, formatLimitAdjective } from '@/foundations/time/lengths'

import type { RecordingKind, StopReason } from './recorderState'

export const DEBRIEF_MAX_MS = 60_000
export const MEETING_MAX_MS = RECORDING_LIMITS.maxDurationSec * 1000

/** A take that ends by itself this close to its limit has reached it. */
export const CAP_SLACK_MS = 3000

export type LimitNotice = 'ten_minutes' | 'one_minute'

export const LIMIT_NOTICE_BEFORE_MS: Record<LimitNotice, number> = {
  ten_minutes: 10 * 60_000,
  one_minute: 60_000,
}

export const maxDurationMsFor = (kind: RecordingKind): number =>
  kind === 'debrief' ? DEBRIEF_MAX_MS : MEETING_MAX_MS

export const reachedMaxDuration = (elapsedMs: number, kind: RecordingKind): boolean =>
  elapsedMs >= maxDurationMsFor(kind)

/** The length of a take in whole seconds; a late stop never makes it longer than allowed. */
export const takeDurationSec = (elapsedMs: number, kind: RecordingKind): number =>
  Math.min(Math.round(elapsedMs / 1000), Math.floor(maxDurationMsFor(kind) / 1000))

/** Why a take ended that the recorder finished by itself. */
export function reasonForNativeFinish(
  lastKnownMs: number,
  kind: RecordingKind,
  interrupted: boolean,
): StopReason {
  if (lastKnownMs + CAP_SLACK_MS >= maxDurationMsFor(kind)) return 'max_duration'
  return interrupted ? 'after_interruption' : 'user'
}

/** The notice that is due, if any; a debrief is too short for one. */
export function limitNoticeFor(elapsedMs: number, kind: RecordingKind): LimitNotice | undefined {
  if (kind !== 'meeting' || !Number.isFinite(elapsedMs)) return undefined
  const left = MEETING_MAX_MS - elapsedMs
  if (left <= LIMIT_NOTICE_BEFORE_MS.one_minute) return 'one_minute'
  return left <= LIMIT_NOTICE_BEFORE_MS.ten_minutes ? 'ten_minutes' : undefined
}

export const minutesBeforeLimit = (elapsedMs: number, kind: RecordingKind): number =>
  Math.max(0, Math.ceil((maxDurationMsFor(kind) - elapsedMs) / 60_000))

export const MEETING_LIMIT_TEXT = formatLimit(RECORDING_LIMITS.maxDurationSec)
export const MEETING_LIMIT_ADJECTIVE = formatLimitAdjective(RECORDING_LIMITS.maxDurationSec)

export const LIMIT_REACHED_TITLE = 'Recording stopped at the limit'
export const LIMIT_REACHED_NOTIFICATION = {
  title: LIMIT_REACHED_TITLE,
  body: `It reached Orvo’s ${MEETING_LIMIT_ADJECTIVE} limit and was saved. Open Orvo to start a new recording.`,
}
export const LIMIT_REACHED_STOPPED = `This recording reached Orvo’s ${MEETING_LIMIT_ADJECTIVE} limit, so Orvo stopped it. Start a new recording to continue.`
export const LIMIT_REACHED_SAVED = `This recording reached Orvo’s ${MEETING_LIMIT_ADJECTIVE} limit and was saved. Start a new recording to continue.`

/** Said in a recap; the backend tells the limit that held for its meeting. */
export const limitReachedRecap = (limitInSeconds: number = RECORDING_LIMITS.maxDurationSec) =>
  `This recording stopped at Orvo’s ${formatLimitAdjective(limitInSeconds)} limit, so anything said after that is not in it.`
export const LIMIT_REACHED_RECAP = limitReachedRecap()

const STOPS_AT_LIMIT = `Orvo records up to ${MEETING_LIMIT_TEXT} at a time. This recording stops and saves on its own at the limit.`

export const limitNearNotification = (notice: LimitNotice) => ({
  title: notice === 'one_minute' ? '1 minute of recording left' : '10 minutes of recording left',
  body: STOPS_AT_LIMIT,
})

export function limitNearCopy(notice: LimitNotice, elapsedMs: number) {
  const minutes = minutesBeforeLimit(elapsedMs, 'meeting')
  return {
    title:
      notice === 'one_minute'
        ? 'Less than a minute left'
        : `About ${minutes} minute${minutes === 1 ? '' : 's'} left`,
    body: `${STOPS_AT_LIMIT} Start a new recording to continue.`,
  }
}
