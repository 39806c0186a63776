import { useSignIn } from '@clerk/expo/legacy'
import { useState } from 'react'

import { rememberPasswordReset } from '../passwordReset'
import { FORM_WORDING } from './formMessages'
import { CODE_LENGTH, isPlausibleEmail, normalizeCode, normalizeEmail } from './inputRules'
import type { SignInStep } from './signInSteps'
import { useAuthFlow } from './useAuthFlow'
import { useSessionActivation } from './useSessionActivation'

/** A sign-in that was begun elsewhere and waits for the code that confirms this device. */
export type ResumedSignIn = {
  email: string | null
  onSessionCreated?: (signInId: string | null, sessionId: string) => void
}

type SignInAttempt = NonNullable<ReturnType<typeof useSignIn>['signIn']>

/** Signing in step by step: what was typed, where the person stands, and what each press does. */
export function useSignInFlow(resume: ResumedSignIn | undefined) {
  const flow = useAuthFlow()
  const { isLoaded, signIn, setActive } = useSignIn()
  const [step, setStep] = useState<SignInStep>(resume ? 'device-code' : 'sign-in')
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const [code, setCode] = useState('')
  const { activate, waitingFor, forget } = useSessionActivation(flow, 'sign-in', setActive)

  const address = normalizeEmail(email)
  const isResetting = step === 'reset-email' || step === 'reset-code'
  const waitingSession = waitingFor(address)

  async function confirmDevice(attempt: SignInAttempt) {
    await attempt.prepareSecondFactor({ strategy: 'email_code' })
    setPassword('')
    setCode('')
    setStep('device-code')
  }

  async function finish(result: SignInAttempt) {
    const { status, createdSessionId } = result
    if (status !== 'complete' || !createdSessionId) {
      return flow.unsupported('sign-in', `sign-in stopped at status "${status}"`)
    }
    setPassword('')
    resume?.onSessionCreated?.(result.id ?? null, createdSessionId)
    await activate(createdSessionId, address)
  }

  const finishOrConfirmDevice = (result: SignInAttempt) =>
    result.status === 'needs_client_trust' ? confirmDevice(result) : finish(result)

  const submitSignIn = () =>
    flow.run('sign in', async () => {
      if (!signIn) return
      if (waitingSession) return activate(waitingSession, address)
      if (!isPlausibleEmail(address)) return flow.setError(FORM_WORDING.invalidEmail)
      if (isResetting) {
        await signIn.create({ strategy: 'reset_password_email_code', identifier: address })
        setCode('')
        return setStep('reset-code')
      }
      if (!password) return flow.setError(FORM_WORDING.noPassword)
      await finishOrConfirmDevice(await signIn.create({ identifier: address, password }))
    })

  const verify = (digits: string) =>
    flow.run('verify email code', async () => {
      if (!signIn) return
      if (waitingSession) return activate(waitingSession, address)
      if (digits.length !== CODE_LENGTH) return flow.setError(FORM_WORDING.shortCode)
      if (step === 'device-code') {
        // A second wish to confirm the device would go round in circles.
        return finish(await signIn.attemptSecondFactor({ strategy: 'email_code', code: digits }))
      }
      const { status } = await signIn.attemptFirstFactor({
        strategy: 'reset_password_email_code',
        code: digits,
      })
      if (status !== 'needs_new_password') {
        return flow.unsupported('reset password', `reset stopped at status "${status}"`)
      }
      setCode('')
      setStep('new-password')
    })

  const sendDeviceCode = () =>
    flow.run('send new device code', async () => {
      if (!signIn) return
      await signIn.prepareSecondFactor({ strategy: 'email_code' })
      setCode('')
      flow.setNotice(FORM_WORDING.codeSent)
    })

  const resetPassword = () =>
    flow.run('reset password', async () => {
      if (!signIn) return
      if (waitingSession) return activate(waitingSession, address)
      if (!password) return flow.setError(FORM_WORDING.noNewPassword)
      const result = await signIn.resetPassword({ password, signOutOfOtherSessions: true })
      await rememberPasswordReset(email)
      await finishOrConfirmDevice(result)
    })

  return {
    flow,
    isLoaded,
    step,
    email,
    setEmail,
    password,
    setPassword,
    code,
    /** Where codes go, as far as this screen knows. */
    addressee: address || resume?.email || 'your email',
    changeCode(text: string) {
      const digits = normalizeCode(text)
      setCode(digits)
      if (digits.length === CODE_LENGTH && digits !== code) void verify(digits)
    },
    submit() {
      if (step === 'reset-code' || step === 'device-code') return verify(code)
      return step === 'new-password' ? resetPassword() : submitSignIn()
    },
    sendNewCode: () => (step === 'device-code' ? sendDeviceCode() : submitSignIn()),
    changeStep() {
      flow.clearMessages()
      forget()
      setPassword('')
      setCode('')
      setStep(step === 'sign-in' ? 'reset-email' : 'sign-in')
    },
  }
}
