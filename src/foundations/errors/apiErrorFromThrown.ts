import { ConvexError } from 'convex/values'

import { describeError } from './errorTexts'
import {
  apiErrorFromProblem,
  isKnownProblem,
  isOrvoApiError,
  OrvoApiError,
  type ErrorDetail,
} from './orvoApiError'

const MOST_DETAILS = 20
/** The backend's name for its ordinary refusals; any other name says more and goes into the message. */
const ORDINARY_REFUSAL = 'OrvoError'

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const requestIdIn = (message: string): string | null =>
  /\[Request ID: ([A-Za-z0-9_-]{1,64})\]/.exec(message)?.[1] ?? null

function isTransportFailure(thrown: unknown): boolean {
  if (!(thrown instanceof Error)) return false
  const { name, message } = thrown
  return (
    name === 'AbortError' ||
    name === 'TimeoutError' ||
    /connection lost while action was in flight/i.test(message) ||
    (name === 'TypeError' &&
      /network request failed|failed to fetch|network error|load failed/i.test(message))
  )
}

/** The one error type for whatever a backend call threw. */
export function apiErrorFromThrown(thrown: unknown): OrvoApiError {
  if (isOrvoApiError(thrown)) return thrown
  if (thrown instanceof ConvexError) return apiErrorFromRefusal(thrown)
  if (isTransportFailure(thrown)) {
    return new OrvoApiError('network', `No response: ${describeError(thrown)}`, { cause: thrown })
  }
  return new OrvoApiError('server', `Call failed: ${describeError(thrown)}`, {
    cause: thrown,
    requestId: thrown instanceof Error ? requestIdIn(thrown.message) : null,
  })
}

/** The backend may be newer than this app, so nothing in its data is taken for granted. */
function apiErrorFromRefusal(refusal: ConvexError<any>): OrvoApiError {
  const data = isRecord(refusal.data) ? refusal.data : {}
  const problem = isKnownProblem(data.code) ? data.code : 'unknown'

  const retryAfterMs = positiveNumber(data.retryAfterMs)
  if (data.retryAfterMs !== undefined && retryAfterMs === null && problem === 'rate_limited') {
    console.warn(`[api] a ${problem} refusal carried an unreadable retryAfterMs; ignored`)
  }

  const details = readableDetails(data.details)
  const sent = Array.isArray(data.details) ? Math.min(data.details.length, MOST_DETAILS) : null
  if (data.details !== undefined && details.length !== sent) {
    console.warn(
      `[api] a ${problem} refusal carried details the app could not read; kept ${details.length}`,
    )
  }

  return apiErrorFromProblem(problem, refusalMessage(data, problem), {
    requestId: requestIdIn(refusal.message),
    cause: refusal,
    retryAfterMs,
    details,
  })
}

function refusalMessage(data: Record<string, unknown>, problem: string): string {
  const { code, message, errorName } = data
  let text = (typeof message === 'string' && message.trim()) || `Refused: ${problem}`
  if (problem === 'unknown' && typeof code === 'string' && /^[a-z_]{1,64}$/.test(code)) {
    text += ` (code ${code})`
  }
  const isNamed =
    typeof errorName === 'string' &&
    /^[A-Za-z][A-Za-z0-9_]{0,63}$/.test(errorName) &&
    errorName !== ORDINARY_REFUSAL
  return isNamed ? `${errorName}: ${text}` : text
}

const positiveNumber = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : null

function readableDetails(details: unknown): ErrorDetail[] {
  if (!Array.isArray(details)) return []
  return details
    .flatMap((detail: unknown) =>
      isRecord(detail) && typeof detail.path === 'string' && typeof detail.reason === 'string'
        ? [{ path: detail.path, reason: detail.reason }]
        : [],
    )
    .slice(0, MOST_DETAILS)
}

export type QueryCause = 'convex_server_error' | 'auth' | 'transport' | 'other'

// How the backend client words a query that broke on the server without a refusal.
const QUERY_SERVER_ERROR =
  /^\[CONVEX Q\([^)]*\)\] (?:\[Request ID: [A-Za-z0-9_-]+\] )?Server Error\b/
const TOKEN_TROUBLE =
  /\b(?:(?:auth|authentication|sign-in|access) token|fetch(?:ing)? (?:(?:a|the) )?token|token (?:fetch|refresh))\b/i
const CONNECTION_TROUBLE =
  /^(?:failed to fetch|network request failed|network error|websocket (?:disconnected|closed)|socket (?:disconnected|closed)|connection (?:lost|closed))\b/i

/** Sorts failed queries for the crash reports. */
export function queryCauseFor(error: OrvoApiError): QueryCause {
  const cause = error.cause ?? error
  if (!(cause instanceof Error) || cause instanceof ConvexError) return 'other'
  if (QUERY_SERVER_ERROR.test(cause.message)) return 'convex_server_error'
  if (TOKEN_TROUBLE.test(cause.message)) return 'auth'
  const isTransport =
    error.code === 'network' || isTransportFailure(cause) || CONNECTION_TROUBLE.test(cause.message)
  return isTransport ? 'transport' : 'other'
}
