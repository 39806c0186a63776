import type { Breadcrumb, ErrorEvent, Exception, StackFrame } from '@sentry/react-native'

import { scrubString } from './scrubbing'

export { redactFields as scrub } from './scrubbing'

export const INVALID_CODE = 'app.invalid_code'
export const MAX_CALLER_TAGS = 8
export const MAX_EVENT_TAGS = 24
export const MAX_CONTEXT_KEYS = 16

export type SafeValue = string | number | boolean
export type Tags = Record<string, SafeValue>
type Fields = Readonly<Record<string, unknown>>

const QUERY_CAUSES: readonly unknown[] = ['convex_server_error', 'auth', 'transport', 'other']
const FINGERPRINT_KEYS = ['op', 'reason', 'problem', 'clerkCode']
const DEFAULT_GROUPING = '{{ default }}'
const REDACTED = '[redacted]'

const ENUM_SHAPE = /^[A-Za-z0-9_.:>-]{1,64}$/
const UUID = /[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}/i
const FIELD_KEY = /^[A-Za-z][A-Za-z0-9_.]{0,31}$/
const CODE = /^[a-z][a-z0-9_]{0,31}(?:\.[a-z0-9_]{1,32}){0,5}$/
const NAME = /^[A-Za-z][A-Za-z0-9_.]{0,79}$/

/** A short word of a closed vocabulary, not an id, a number or anything somebody typed. */
export function isEnumLike(text: string): boolean {
  return (
    ENUM_SHAPE.test(text) &&
    !UUID.test(text) &&
    scrubString(text) === text &&
    !text.split(/[_.:>-]/).some(looksLikeAnId)
  )
}

const looksLikeAnId = (piece: string) =>
  /^\d{5,}$/.test(piece) || (piece.length >= 10 && /\d/.test(piece) && /[A-Za-z]/.test(piece))

export function safeValue(value: unknown): SafeValue | undefined {
  if (typeof value === 'boolean') return value
  if (typeof value === 'number') return Number.isFinite(value) ? value : undefined
  return typeof value === 'string' && isEnumLike(value) ? value : undefined
}

export function safeTags(tags: unknown, maximum: number): Tags {
  const safe: Tags = {}
  for (const [key, value] of safeEntries(tags, maximum, safeTag)) safe[key] = value
  return safe
}

export function safeContext(context: unknown, maximum: number): Record<string, SafeValue | null> {
  const safe: Record<string, SafeValue | null> = {}
  const keep = (_key: string, value: unknown) => (value === null ? null : safeValue(value))
  for (const [key, value] of safeEntries(context, maximum, keep)) safe[key] = value
  return safe
}

const safeTag = (key: string, value: unknown) =>
  key === 'queryCause' && !QUERY_CAUSES.includes(value) ? undefined : safeValue(value)

function safeEntries<Value>(
  fields: unknown,
  maximum: number,
  keep: (key: string, value: unknown) => Value | undefined,
): [string, Value][] {
  if (!isRecord(fields) || Array.isArray(fields)) return []
  const entries: [string, Value][] = []
  for (const [key, value] of Object.entries(fields)) {
    if (entries.length >= maximum) break
    const kept = FIELD_KEY.test(key) ? keep(key, value) : undefined
    if (kept !== undefined) entries.push([key, kept])
  }
  return entries
}

const isCode = (value: unknown): value is string =>
  typeof value === 'string' && value.length <= 64 && CODE.test(value)

export const safeCode = (code: unknown): string => (isCode(code) ? code : INVALID_CODE)

export function errorName(name: string | null | undefined): string {
  const scrubbed = scrubString(name || 'Error')
  return NAME.test(scrubbed) ? scrubbed : 'Error'
}

/** What the failure and up to three causes tell about themselves; the nearest one wins. */
export function derivedTags(thrown: unknown): Tags {
  const found: Record<string, unknown> = {}
  let value = thrown
  for (let depth = 0; depth < 4 && isRecord(value); depth += 1) {
    if (depth === 1 && typeof value.name === 'string') found.causeName = errorName(value.name)
    for (const [key, tag] of Object.entries(ownTags(value))) found[key] ??= tag
    value = value.cause
  }
  return safeTags(found, MAX_EVENT_TAGS)
}

function ownTags(error: Fields): Fields {
  const status = typeof error.httpStatus === 'number' ? error.httpStatus : error.status
  const httpStatus = isHttpStatus(status) ? status : undefined
  if (error.name === 'OrvoApiError') {
    return { apiCode: error.code, problem: error.problem, httpStatus }
  }
  if (isBackendRefusal(error)) {
    return { convexCode: isRecord(error.data) ? error.data.code : undefined, httpStatus }
  }
  if (isClerkError(error)) return { clerkCode: clerkCodeOf(error), httpStatus }
  return { errorKind: typeof error.code === 'string' ? error.code : undefined, httpStatus }
}

const isHttpStatus = (status: unknown): status is number =>
  Number.isInteger(status) && Number(status) >= 100 && Number(status) <= 599

// The clients mark their errors so that they are known even when a package is installed twice.
const isBackendRefusal = (error: Fields) => Symbol.for('ConvexError') in error
const isClerkError = (error: Fields) => error.clerkError === true

function clerkCodeOf(error: Fields): unknown {
  const first: unknown = Array.isArray(error.errors) ? error.errors[0] : undefined
  return (isRecord(first) ? first.code : undefined) ?? error.code
}

const ALWAYS_REPORTED_PROBLEMS: readonly unknown[] = [
  'upload_mismatch',
  'idempotency_key_reused',
  'invalid_json',
  'invalid_signature',
]
const EXPECTED_API_CODES: readonly unknown[] = [
  'validation',
  'conflict',
  'not_found',
  'forbidden',
  'rate_limited',
  'network',
]
const EXPECTED_NAMES: readonly unknown[] = [
  'AbortError',
  'UploadCancelledError',
  'RecordingLimitError',
  'NotAllowedError',
]
const EXPECTED_CLERK_CODES = [
  'verification_expired',
  'verification_failed',
  'too_many_requests',
  'session_exists',
  'identifier_already_signed_in',
  'network_error',
]

/** Failures of everyday life (no network, a wrong password), which nobody needs to mend. */
export function isExpectedError(thrown: unknown): boolean {
  if (!isRecord(thrown)) return false
  if (thrown.name === 'OrvoApiError') {
    return (
      EXPECTED_API_CODES.includes(thrown.code) && !ALWAYS_REPORTED_PROBLEMS.includes(thrown.problem)
    )
  }
  if (EXPECTED_NAMES.includes(thrown.name)) return true
  const clerkCode = isClerkError(thrown) ? clerkCodeOf(thrown) : undefined
  return (
    typeof clerkCode === 'string' &&
    (clerkCode.startsWith('form_') || EXPECTED_CLERK_CODES.includes(clerkCode))
  )
}

/** How reports are grouped. Messages have no name. */
export function fingerprintFor(code: string, name: string | null, tags: Readonly<Tags>): string[] {
  const details = FINGERPRINT_KEYS.filter((key) => tags[key] !== undefined).map((key) =>
    String(tags[key]),
  )
  return name === null ? [code, ...details] : [DEFAULT_GROUPING, code, name, ...details]
}

/** Only that something happened, never what. */
export function beforeBreadcrumb(breadcrumb: Breadcrumb): Breadcrumb | null {
  const { category, level, timestamp } = breadcrumb
  if (category === 'console' && level === 'warning') {
    return { category, level, timestamp, message: 'Console warning' }
  }
  if (category === 'navigation') return { category, timestamp, message: 'Navigation' }
  return null
}

/** A new event that holds nothing but what is listed here. */
export function beforeSend(event: ErrorEvent): ErrorEvent {
  const code = isCode(event.tags?.errorCode) ? event.tags.errorCode : undefined
  const context = safeContext(event.contexts?.orvo, MAX_CONTEXT_KEYS + 1)
  return {
    type: undefined,
    event_id: event.event_id,
    timestamp: event.timestamp,
    platform: event.platform,
    level: event.level,
    release: event.release,
    dist: event.dist,
    environment: event.environment,
    message: event.message === code ? code : undefined,
    exception: event.exception && {
      values: event.exception.values?.map((exception) => safeException(exception, code)),
    },
    debug_meta: event.debug_meta && {
      images: event.debug_meta.images?.flatMap((image) =>
        image.type === 'sourcemap'
          ? {
              type: image.type,
              debug_id: image.debug_id,
              code_file: codeFile(image.code_file) ?? REDACTED,
            }
          : [],
      ),
    },
    tags: safeTags(event.tags, MAX_EVENT_TAGS),
    contexts: Object.keys(context).length > 0 ? { orvo: context } : undefined,
    fingerprint: isSafeFingerprint(event.fingerprint) ? event.fingerprint : undefined,
    breadcrumbs: event.breadcrumbs?.flatMap((breadcrumb) => beforeBreadcrumb(breadcrumb) ?? []),
  }
}

function safeException(exception: Exception, code: string | undefined): Exception {
  const { mechanism, stacktrace } = exception
  // The client takes a line of the message that looks like a frame for one.
  const said = stackFramesIn(exception.value ?? '')
  const isSaid = (frame: StackFrame) => said.some((line) => line.includes(frame.function || '\n'))
  return {
    type: errorName(exception.type),
    value: code !== undefined && exception.value === code ? code : REDACTED,
    mechanism: mechanism && { type: errorName(mechanism.type), handled: mechanism.handled },
    stacktrace: stacktrace && {
      frames: stacktrace.frames?.filter((frame) => !isSaid(frame)).map(safeFrame),
    },
  }
}

export const stackFramesIn = (text: string): string[] =>
  text.split('\n').filter((line) => /^\s*at\s/.test(line) || /@.*:\d+(?::\d+)?\s*$/.test(line))

const FUNCTION_NAME = /^[A-Za-z0-9_.$<> -]{1,120}$/

const safeFrame = (frame: StackFrame): StackFrame => ({
  filename: codeFile(frame.filename),
  abs_path: codeFile(frame.abs_path),
  // Without a line number it may be anybody's words.
  function:
    frame.lineno !== undefined && FUNCTION_NAME.test(frame.function ?? '')
      ? frame.function
      : undefined,
  lineno: frame.lineno,
  colno: frame.colno,
  in_app: frame.in_app,
})

const CODE_FILE =
  /^(?:https?:\/\/[^/@\s]+\/|app:\/\/\/|\/)?(?:[^\s@]*\/)?[A-Za-z0-9_.-]+\.(?:js|jsbundle|hbc|bundle)$/

/** The path of one of our own script files, without a query; other paths could tell too much. */
function codeFile(path: string | undefined): string | undefined {
  const file = path?.split(/[?#]/, 1)[0]
  return file && CODE_FILE.test(file) ? file : undefined
}

const isSafeFingerprint = (fingerprint: unknown): fingerprint is string[] =>
  Array.isArray(fingerprint) &&
  fingerprint.length >= 1 &&
  fingerprint.length <= 8 &&
  fingerprint.every(
    (part) => typeof part === 'string' && (part === DEFAULT_GROUPING || isEnumLike(part)),
  )

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null
