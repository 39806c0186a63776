import { useEffect, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { Meeting } from '@/foundations/api/meetingRecords'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'

import { usePassingView } from '../waits'
import {
  awaitRetry,
  describeOutcome,
  RETRY_REQUEST_DEADLINE_MS,
  retryKey,
  type RetryOutcome,
  type RetryRecord,
  retryView,
  shouldRefreshAfter,
} from './transcriptionRetry'

/** Asks for a failed recording to be transcribed again, once at a time. */
export function useTranscriptionRetry(meeting: Meeting | null, refresh: () => void) {
  const api = useApi()
  const isOffline = useIsOffline()
  const [record, setRecord] = useState<RetryRecord | null>(null)
  const [isSending, setSending] = useState(false)
  const sending = useRef<{ cancel: () => void } | null>(null)
  // Leaving the screen ends the wait, not the work.
  useEffect(() => () => sending.current?.cancel(), [])

  const key = meeting && retryKey(meeting.id, meeting)
  const view = usePassingView(record?.at ?? 0, (nowMs) => retryView(record, key, isSending, nowMs))

  async function tryAgain() {
    if (sending.current || !meeting || key === null) return
    setRecord(null)
    if (isOffline) {
      const error = new OrvoApiError('network', 'No connection: retryTranscription was not sent')
      return setRecord({ key, outcome: { error }, at: Date.now() })
    }
    const wait = awaitRetry(
      api.retryTranscription(meeting.id),
      RETRY_REQUEST_DEADLINE_MS,
      // The failed meeting may have made way for the new work before the backend says that it took it.
      (late) => (sending.current && tookWork(late) ? undefined : logLateAnswer(late)),
    )
    sending.current = wait
    setSending(true)
    const outcome = await wait.outcome
    sending.current = null
    setSending(false)
    setRecord({ key, outcome, at: Date.now() })
    logOutcome(outcome)
    if (shouldRefreshAfter(outcome)) refresh()
  }

  return { tryAgain: () => void tryAgain(), busy: view.busy, message: view.message }
}

const tookWork = (outcome: RetryOutcome) =>
  'result' in outcome && outcome.result.status === 'queued'

const logLateAnswer = (outcome: RetryOutcome) =>
  console.warn(
    `[recap] retryTranscription answered after it was no longer waited for: ${describeOutcome(outcome)}`,
  )

function logOutcome(outcome: RetryOutcome) {
  if ('error' in outcome) {
    logFailure('[recap] retryTranscription failed', outcome.error, 'recap.retry_transcription')
  } else if ('timedOut' in outcome) {
    console.warn(
      `[recap] retryTranscription was not answered within ${RETRY_REQUEST_DEADLINE_MS} ms; no longer waiting`,
    )
  }
}
