const LONGEST_INPUT = 4000
const LONGEST_OUTPUT = 500

const ADDRESS = /\b[a-z][a-z0-9+.-]{1,20}:\/\/[^\s"'<>]*/gi
const SIGNED_TOKEN = /\beyJ[\w-]{4,}\.[\w-]{4,}\.[\w-]*/g
const BEARER = /\bBearer\s+[a-z0-9._~+/=-]+/gi
const EMAIL = /[a-z0-9._%+-]+@(?:[a-z0-9-]+\.)+[a-z]{2,}/gi
const UUID =
  /((?<![a-z0-9])[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}(?![a-z0-9]))/i
const LONG_RUN = /[a-z0-9+/_-]{32,}={0,2}/gi
const HEXADECIMAL_RUN = /(?<![a-z0-9])[0-9a-f]{32,}(?![a-z0-9])/gi
const PHONE = /(?<![a-z0-9])\+?\(?\d(?:[\s().-]{0,2}\d){6,}(?![a-z0-9])/gi
const DATE_AT_START = /^\d{4}-\d{2}-\d{2}/

/** Takes out whatever could name a person or open a door. UUIDs stay: they are our own ids. */
export function scrubString(text: string): string {
  const scrubbed = text
    .slice(0, LONGEST_INPUT)
    .replace(ADDRESS, '[url]')
    .replace(SIGNED_TOKEN, '[jwt]')
    .replace(BEARER, 'Bearer [redacted]')
    .replace(EMAIL, '[email]')
    // Splitting at a group keeps the ids themselves, at the odd places.
    .split(UUID)
    .map((part, index) => (index % 2 === 1 ? part : scrubBetweenIds(part)))
    .join('')
  return scrubbed.length > LONGEST_OUTPUT ? `${scrubbed.slice(0, LONGEST_OUTPUT - 1)}…` : scrubbed
}

const scrubBetweenIds = (text: string) =>
  scrubPhones(
    text
      .replace(LONG_RUN, (run) => (looksSecret(run) ? '[secret]' : run))
      .replace(HEXADECIMAL_RUN, '[secret]'),
  )

function looksSecret(run: string): boolean {
  if (!/\d/.test(run)) return false
  // A run with a slash may be a plain path, so it takes more to look like a secret.
  return run.includes('/') ? /[A-Z]/.test(run) && /[a-z]/.test(run) : /[a-z]/i.test(run)
}

/** A date has as many digits as a phone number, and one may stand right before the other. */
function scrubPhones(text: string): string {
  return text.replace(PHONE, (match) => {
    const date = DATE_AT_START.exec(match)?.[0]
    return date ? date + scrubPhones(match.slice(date.length)) : '[phone]'
  })
}

const IDENTIFIER_KEYS: ReadonlySet<string> = new Set([
  'requestId',
  'userId',
  'meetingId',
  'personId',
  'recordingId',
  'transcriptId',
  'recapId',
  'followupId',
  'reminderId',
  'cardId',
  'jobId',
  'providerJobId',
])

export const SAFE_LOG_KEYS: ReadonlySet<string> = new Set([
  ...IDENTIFIER_KEYS,
  'clientRequestId',
  'route',
  'method',
  'status',
  'durationMs',
  'eventId',
  'eventType',
  'errorName',
  'errorMessage',
  'errorCode',
  'causeName',
  'causeMessage',
  'rootCauseName',
  'rootCauseMessage',
  'originalEvent',
  'reason',
  'policy',
  'allowed',
  'remaining',
  'retryAfterSeconds',
  'bytes',
  'bodyBytes',
  'contentType',
  'durationSeconds',
  'attempt',
  'provider',
  'model',
  'promptVersion',
  'callType',
  'failureStage',
  'source',
  'state',
  'count',
  'surface',
  'authMethod',
  'access',
  'limit',
])

const MEASURE_KEY = /(?:Count|Ms|Bytes|Seconds|Present|Verified)$/
const IDENTIFIER = /^[a-z0-9][a-z0-9:_.-]{0,127}$/i
const BARE_NUMBER = /^\d{7,}$/
const REDACTED = '[redacted]'

/** Log fields with only known names and harmless values left. */
export function redactFields(fields: Readonly<Record<string, unknown>>): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(fields)
      .filter(([, value]) => value !== undefined)
      .map(([key, value]) => [key, redactValue(key, value)]),
  )
}

function redactValue(key: string, value: unknown): unknown {
  const isSafeKey = SAFE_LOG_KEYS.has(key)
  if (typeof value === 'number' || typeof value === 'boolean') {
    if (!isSafeKey && !MEASURE_KEY.test(key)) return REDACTED
    return typeof value === 'number' && !Number.isFinite(value) ? null : value
  }
  if (!isSafeKey) return REDACTED
  if (value === null) return null
  if (typeof value === 'bigint') return String(value)
  if (typeof value !== 'string') return REDACTED
  const isIdentifier =
    IDENTIFIER_KEYS.has(key) && IDENTIFIER.test(value) && !BARE_NUMBER.test(value)
  return isIdentifier ? value : scrubString(value)
}
