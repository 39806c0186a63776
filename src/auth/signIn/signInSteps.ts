import type { AuthField } from '../authErrors'
import { CODE_LENGTH } from './inputRules'

export type SignInStep = 'sign-in' | 'reset-email' | 'reset-code' | 'device-code' | 'new-password'

type StepWording = {
  title: string
  subtitle: (email: string) => string
  action: string
  /** The link to another step. */
  link: string
  fields: readonly AuthField[]
}

const BY_CODE = 'Reset your password with a code sent to your email.'
const BACK = 'Back to sign in'

export const SIGN_IN_STEPS: Record<SignInStep, StepWording> = {
  'sign-in': {
    title: 'Sign in',
    subtitle: () => 'Welcome back to Orvo.',
    action: 'Sign in',
    link: 'Forgot password?',
    fields: ['email', 'password'],
  },
  'reset-email': {
    title: 'Reset password',
    subtitle: () => BY_CODE,
    action: 'Send reset code',
    link: BACK,
    fields: ['email'],
  },
  'reset-code': {
    title: 'Check your email',
    subtitle: (email) => `We sent a ${CODE_LENGTH}-digit reset code to ${email}.`,
    action: 'Verify code',
    link: BACK,
    fields: ['code'],
  },
  'device-code': {
    title: 'Check your email',
    subtitle: (email) =>
      `New device: we sent a ${CODE_LENGTH}-digit code to ${email} to confirm it's you.`,
    action: 'Verify code',
    link: BACK,
    fields: ['code'],
  },
  'new-password': {
    title: 'Choose a new password',
    subtitle: () => BY_CODE,
    action: 'Reset password',
    link: BACK,
    fields: ['password'],
  },
}
