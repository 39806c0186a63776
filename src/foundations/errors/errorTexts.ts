import {
  isOrvoApiError,
  LOGO_UPLOAD_COPY,
  type ApiErrorCode,
  type OrvoApiError,
  type Problem,
} from './orvoApiError'

const ANY_FAILURE = 'Something went wrong. Please try again.'

const SENTENCE_OF_CODE: Record<ApiErrorCode, string> = {
  unauthorized: 'Your session has expired. Please sign in again.',
  forbidden: 'You do not have access to this.',
  not_found: 'We could not find that. It may have been removed.',
  validation: 'Some details were not accepted. Check them and try again.',
  conflict: 'This changed somewhere else. Reload and try again.',
  rate_limited: 'Too many requests. Wait a moment and try again.',
  network: 'No connection. Check your network and try again.',
  not_configured: 'The app is not configured for this build. Please update the app.',
  server: 'Orvo had a problem on its side. Please try again.',
}

const SENTENCE_OF_PROBLEM: Partial<Record<Problem, string>> = {
  account_deletion_pending: 'Your account is being deleted, so this is no longer available.',
  version_conflict: 'This changed somewhere else. Reload and try again.',
  handle_taken: 'That handle is taken. Try another one.',
  idempotency_in_progress: 'Orvo is still working on your last request. Try again in a moment.',
  payload_too_large: 'This recording is too large to upload. Recordings are limited to 500 MB.',
  unsupported_media_type: 'Orvo cannot use this kind of file. Use an audio or video recording.',
  handle_reserved: 'That handle is reserved. Try another one.',
  upload_mismatch: 'The upload did not arrive complete. Please try again.',
  service_unavailable: 'Orvo is busy right now. Please try again in a minute.',
  calendar_not_configured: 'Calendars cannot be connected right now.',
  calendar_state_invalid: 'That sign-in expired or was already used. Start again from Settings.',
  calendar_access_denied: 'Orvo was not given access to the calendar.',
  calendar_account_limit:
    'You have connected as many calendars as Orvo allows. Disconnect one to add another.',
}

// The backend words these for the user itself; all other messages of it are for the log.
const IDENTITY_RULES = [
  'An unarchived identity already uses this label.',
  'Set another default identity before archiving this one.',
  'At least one personal identity must remain unarchived.',
]

const LOGO_REFUSALS: readonly string[] = Object.values(LOGO_UPLOAD_COPY)

/** What to tell the user about anything that was thrown. */
export function userMessageFor(thrown: unknown): string {
  if (!isOrvoApiError(thrown)) return ANY_FAILURE
  const { code, problem, message } = thrown
  if (code === 'validation' && problem === null && LOGO_REFUSALS.includes(message)) return message
  if (problem === 'conflict') {
    const rule = message.replace(/^(?:OrvoError|DomainError): /, '')
    if (IDENTITY_RULES.includes(rule)) return rule
  }
  return (problem && SENTENCE_OF_PROBLEM[problem]) || SENTENCE_OF_CODE[code] || ANY_FAILURE
}

/** One line for the log about anything that was thrown. */
export function describeError(thrown: unknown): string {
  if (thrown instanceof Error) {
    const line = `${thrown.name || 'Error'}: ${thrown.message || '(no message)'}`
    return isOrvoApiError(thrown) ? `${line} [${factsOf(thrown).join(' ')}]` : line
  }
  if (typeof thrown === 'string') return `NonErrorThrow: ${thrown || '(empty string)'}`
  return `NonErrorThrow: ${textOf(thrown)}`
}

function factsOf({ code, problem, requestId, details, retryAfterMs }: OrvoApiError): string[] {
  const facts = [`code=${code}`]
  if (problem) facts.push(`problem=${problem}`)
  if (requestId) facts.push(`request=${requestId}`)
  if (details.length > 0) facts.push(`fields=${details.map(({ path }) => path).join(',')}`)
  if (retryAfterMs !== null) facts.push(`retryAfterMs=${retryAfterMs}`)
  return facts
}

function textOf(value: unknown): string {
  try {
    return JSON.stringify(value) ?? String(value)
  } catch {
    // Circular records and big integers have no JSON; a few objects have no text either.
    try {
      return String(value)
    } catch {
      return Object.prototype.toString.call(value)
    }
  }
}
