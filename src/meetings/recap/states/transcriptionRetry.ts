import type { Meeting, TranscriptionRetryReply } from '@/foundations/api/meetingRecords'
import { describeError, userMessageFor } from '@/foundations/errors/errorTexts'

import { waitCopy } from '../recapText'
import { nextWaitChange, type PassingView } from '../waits'

export const RETRY_REQUEST_DEADLINE_MS = 20_000
/** How long the button stays busy after the backend took the work, while the meeting moves on. */
export const QUEUED_GRACE_MS = 15_000

/** How one "Try again" for a failed transcription ended. */
export type RetryOutcome =
  { result: TranscriptionRetryReply } | { error: unknown } | { timedOut: true }

/** The last outcome, and what it was asked for. */
export type RetryRecord = { key: string; outcome: RetryOutcome; at: number }

export type RetryView = PassingView & { busy: boolean; message: string | null }

/** Changes whenever the meeting moves on, which makes an earlier outcome old news. */
export const retryKey = (
  meetingId: string,
  { status, updatedAt }: Pick<Meeting, 'status' | 'updatedAt'>,
): string => [meetingId, status, updatedAt].join(':')

/** Waits for the backend, but not forever. After `cancel` the outcome never settles. */
export function awaitRetry(
  request: Promise<TranscriptionRetryReply>,
  deadlineMs: number,
  onLateAnswer: (outcome: RetryOutcome) => void,
): { outcome: Promise<RetryOutcome>; cancel: () => void } {
  let isWaiting = true
  let cancel = () => {}
  const outcome = new Promise<RetryOutcome>((resolve) => {
    const timer = setTimeout(() => settle({ timedOut: true }), deadlineMs)
    cancel = () => {
      isWaiting = false
      clearTimeout(timer)
    }
    function settle(ending: RetryOutcome) {
      if (!isWaiting) return onLateAnswer(ending)
      cancel()
      resolve(ending)
    }
    request.then(
      (result) => settle({ result }),
      (error: unknown) => settle({ error }),
    )
  })
  return { outcome, cancel }
}

export function describeOutcome(outcome: RetryOutcome): string {
  if ('error' in outcome) return describeError(outcome.error)
  if ('timedOut' in outcome) return 'no answer in time'
  const { result } = outcome
  return result.status === 'refused' ? `refused (${result.reason})` : result.status
}

const MOVED_ON = 'This meeting has moved on since you opened it. Pull down to check.'
const ANY_REFUSAL = 'Could not try again. Pull down to check.'

// The screen is behind the meeting when `isOldNews`, and loads it again.
const REFUSALS: Readonly<Record<string, { message: string; isOldNews?: boolean }>> = {
  already_running: {
    message:
      'Orvo is already working on this recording. It appears here by itself when it is ready.',
    isOldNews: true,
  },
  not_failed: { message: MOVED_ON, isOldNews: true },
  not_a_transcription_failure: { message: MOVED_ON, isOldNews: true },
  consent_missing: {
    message: 'Could not try again. Allow AI processing first: open My card, then Your account.',
  },
  audio_gone: {
    message: 'Could not try again. The recording is no longer kept, so Orvo cannot try again.',
  },
}

export function retryOutcomeMessage(outcome: RetryOutcome, elapsedMs = 0): string | null {
  if ('error' in outcome) return `Could not try again. ${userMessageFor(outcome.error)}`
  if ('timedOut' in outcome) {
    return 'Could not try again. Orvo did not answer in time. Check your connection and try again.'
  }
  const { result } = outcome
  switch (result.status) {
    case 'queued':
      return null
    case 'rate_limited': {
      const remainingMs = result.retryAfterMs - Math.max(0, elapsedMs)
      return remainingMs > 0
        ? `Orvo limits how often a recording can be tried again. You can try again in ${waitCopy(remainingMs)}.`
        : null
    }
    case 'refused':
      return REFUSALS[result.reason]?.message ?? ANY_REFUSAL
    default:
      return ANY_REFUSAL
  }
}

export const shouldRefreshAfter = (outcome: RetryOutcome): boolean =>
  'result' in outcome &&
  outcome.result.status === 'refused' &&
  Boolean(REFUSALS[outcome.result.reason]?.isOldNews)

const IDLE: RetryView = { busy: false, message: null, nextChangeAtMs: null }

/** What the failed meeting says of the last try, and when that will change by itself. */
export function retryView(
  record: RetryRecord | null,
  key: string | null,
  isSending: boolean,
  nowMs: number,
): RetryView {
  if (isSending) return { ...IDLE, busy: true }
  if (!record || key === null || record.key !== key) return IDLE
  const { outcome, at } = record
  const elapsedMs = Math.max(0, nowMs - at)
  const reply = 'result' in outcome ? outcome.result : null
  if (reply?.status === 'queued') {
    return elapsedMs < QUEUED_GRACE_MS
      ? { busy: true, message: null, nextChangeAtMs: at + QUEUED_GRACE_MS }
      : IDLE
  }
  const message = retryOutcomeMessage(outcome, elapsedMs)
  if (message === null) return IDLE
  return {
    busy: false,
    message,
    nextChangeAtMs:
      reply?.status === 'rate_limited'
        ? nextWaitChange(at + reply.retryAfterMs, at + elapsedMs)
        : null,
  }
}
