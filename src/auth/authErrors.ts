import { describeError } from '@/foundations/errors/errorTexts'

/** A failure of sign-in that does not come from the identity service itself. */
export class OrvoAuthError extends Error {
  override name = 'OrvoAuthError'
}

export type AuthField = 'email' | 'password' | 'code' | 'first_name' | 'last_name'

export const GENERIC_AUTH_MESSAGE = 'Something went wrong. Please try again.'

/** The sentence for the person in front of the screen. */
export function authErrorMessage(thrown: unknown): string {
  const refusal = refusalOf(thrown)
  const sentence = refusal?.longMessage?.trim() || refusal?.message?.trim() || GENERIC_AUTH_MESSAGE
  const wait = refusal?.code === 'too_many_requests' ? retryAfterOf(thrown) : 0
  return wait > 0 ? `${sentence} Try again in ${wait} seconds.` : sentence
}

export const authErrorCode = (thrown: unknown): string | null => refusalOf(thrown)?.code ?? null

/** The service has decided, and the same request could only be refused again. */
export function isAuthRefusal(thrown: unknown): boolean {
  const { status = 0 } = (thrown ?? {}) as { status?: number }
  return refusalOf(thrown) !== undefined && status < 500
}

/** The form field that a refusal is about. */
export function authErrorField(thrown: unknown): AuthField | null {
  const refusal = refusalOf(thrown)
  if (!refusal) return null
  const { code = '', meta } = refusal
  if (code.startsWith('form_password_')) return 'password'
  return (
    FIELDS_BY_CODE[code] ?? FIELDS_BY_PARAMETER[meta?.paramName ?? ''] ?? FALLBACKS[code] ?? null
  )
}

/** A line for the log, in which no e-mail address can be read. */
export function describeAuthError(thrown: unknown): string {
  const code = authErrorCode(thrown)
  return redactEmails(describeError(thrown) + (code ? ` (code ${code})` : ''))
}

export const redactEmails = (text: string): string =>
  text.replace(/[^\s@<>()[\]"',;:]+@[^\s@<>()[\]"',;:]+/g, '[email]')

type FieldTable = Readonly<Record<string, AuthField | undefined>>

const FIELDS_BY_CODE: FieldTable = {
  form_identifier_exists: 'email',
  form_identifier_not_found: 'email',
  form_code_incorrect: 'code',
  verification_expired: 'code',
}
const FIELDS_BY_PARAMETER: FieldTable = {
  email_address: 'email',
  identifier: 'email',
  password: 'password',
  first_name: 'first_name',
  last_name: 'last_name',
}
const FALLBACKS: FieldTable = { form_param_format_invalid: 'email' }

type Refusal = {
  code?: string
  message?: string
  longMessage?: string
  meta?: { paramName?: string }
}

// The service's client arrives from the network on the web and marks its errors, so that they are
// known by their mark and not by their class.
function refusalOf(thrown: unknown): Refusal | undefined {
  const { clerkError, errors } = (thrown ?? {}) as { clerkError?: boolean; errors?: Refusal[] }
  return clerkError === true && Array.isArray(errors) ? errors[0] : undefined
}

function retryAfterOf(thrown: unknown): number {
  const { retryAfter } = thrown as { retryAfter?: unknown }
  return typeof retryAfter === 'number' ? retryAfter : 0
}
