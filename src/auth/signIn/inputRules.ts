/** How many digits every code has that the identity service sends by e-mail. */
export const CODE_LENGTH = 6

export const normalizeEmail = (text: string): string => text.trim()

/** Good enough to be sent to the identity service, which alone knows better. */
export const isPlausibleEmail = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)

/** The digits of a code, however it was typed, pasted or filled in. */
export const normalizeCode = (text: string): string => text.replace(/\D/g, '').slice(0, CODE_LENGTH)

export function splitFullName(text: string): { firstName: string; lastName?: string } {
  const [firstName = '', ...rest] = text.trim().split(/\s+/)
  return rest.length > 0 ? { firstName, lastName: rest.join(' ') } : { firstName }
}

/** What to tell when the identity service wants more than the form asked for. */
export function missingSignUpFieldsMessage(fields: readonly string[]): string {
  const [only] = fields.length === 1 ? fields : []
  if (only === 'last_name') return 'Please enter your first and last name.'
  if (only === 'first_name') return 'Please enter your name.'
  return 'Orvo could not finish creating your account. Please contact support.'
}
