import type { AuthField } from '../authErrors'
import { CODE_LENGTH } from './inputRules'
import type { AuthFlowState } from './useAuthFlow'

export const FORM_WORDING = {
  invalidEmail: 'Enter a valid email address.',
  noPassword: 'Enter your password.',
  noNewPassword: 'Enter a new password.',
  noFirstPassword: 'Enter a password.',
  shortCode: `Enter the ${CODE_LENGTH}-digit code from your email.`,
  codeSent: 'We sent you a new code.',
}

/** An error stands under its field if the form shows that field, else with the form's messages. */
export function placeError(flow: AuthFlowState, fields: readonly AuthField[]) {
  const field = flow.errorField && fields.includes(flow.errorField) ? flow.errorField : null
  return {
    ofForm: field ? null : flow.error,
    of: (name: AuthField) => (name === field ? flow.error : null),
  }
}
