export type ApiErrorCode =
  | 'unauthorized'
  | 'forbidden'
  | 'not_found'
  | 'validation'
  | 'conflict'
  | 'rate_limited'
  | 'network'
  | 'not_configured'
  | 'server'

const CODE_OF_PROBLEM = {
  invalid_json: 'validation',
  unauthenticated: 'unauthorized',
  invalid_signature: 'unauthorized',
  forbidden: 'forbidden',
  consent_required: 'forbidden',
  account_deletion_pending: 'forbidden',
  not_found: 'not_found',
  conflict: 'conflict',
  invalid_state: 'conflict',
  version_conflict: 'conflict',
  handle_taken: 'conflict',
  idempotency_in_progress: 'conflict',
  payload_too_large: 'validation',
  unsupported_media_type: 'validation',
  validation_failed: 'validation',
  handle_reserved: 'validation',
  idempotency_key_reused: 'validation',
  upload_mismatch: 'validation',
  rate_limited: 'rate_limited',
  internal_error: 'server',
  service_unavailable: 'server',
  calendar_not_configured: 'server',
  calendar_state_invalid: 'conflict',
  calendar_access_denied: 'forbidden',
  calendar_account_limit: 'conflict',
} as const satisfies Record<string, ApiErrorCode>

/** A refusal of the backend that Orvo knows. */
export type KnownProblem = keyof typeof CODE_OF_PROBLEM
export type Problem = KnownProblem | 'unknown'

/** One field that the backend did not accept, and why. */
export type ErrorDetail = { path: string; reason: string }

export type ApiErrorOptions = {
  problem?: Problem | null
  requestId?: string | null
  retryAfterMs?: number | null
  details?: readonly ErrorDetail[]
  cause?: unknown
}

/**
 * The one shape of every backend failure. `message` is for the log; `userMessageFor` has the sentence
 * for the user. Crash reports know this error by its name.
 */
export class OrvoApiError extends Error {
  override readonly name = 'OrvoApiError'
  readonly code: ApiErrorCode
  /** The backend's own refusal code; null for a failure that the backend did not name. */
  readonly problem: Problem | null
  readonly requestId: string | null
  readonly retryAfterMs: number | null
  readonly details: readonly ErrorDetail[]

  constructor(code: ApiErrorCode, message?: string, options: ApiErrorOptions = {}) {
    super(message || code, options.cause === undefined ? undefined : { cause: options.cause })
    this.code = code
    this.problem = options.problem ?? null
    this.requestId = options.requestId ?? null
    this.retryAfterMs = options.retryAfterMs ?? null
    this.details = options.details ?? []
  }
}

/** The sound of a recording is no longer on this device. */
export class RecordingFileMissingError extends Error {
  override readonly name = 'RecordingFileMissingError'
}

/** Refusals of a chosen logo, made in the app and shown as they stand. */
export const LOGO_UPLOAD_COPY = {
  tooLarge: 'Choose a smaller image (up to 2 MB).',
  gifTooLarge: 'Choose a smaller GIF (up to 5 MB).',
  gifTooWide: 'Choose a GIF up to 2048 pixels on each side.',
} as const

export const isOrvoApiError = (value: unknown): value is OrvoApiError =>
  value instanceof OrvoApiError

export const isRefusal = (thrown: unknown, ...codes: ApiErrorCode[]): boolean =>
  isOrvoApiError(thrown) && codes.includes(thrown.code)

export const isKnownProblem = (value: unknown): value is KnownProblem =>
  typeof value === 'string' && Object.hasOwn(CODE_OF_PROBLEM, value)

export const codeForProblem = (problem: string): ApiErrorCode =>
  isKnownProblem(problem) ? CODE_OF_PROBLEM[problem] : 'server'

/** Refuses in the backend's own terms. */
export const apiErrorFromProblem = (
  problem: Problem,
  message?: string,
  options: Omit<ApiErrorOptions, 'problem'> = {},
): OrvoApiError =>
  new OrvoApiError(codeForProblem(problem), message || problem, { ...options, problem })
