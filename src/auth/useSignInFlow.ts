import { useSignIn } from '@clerk/expo/legacy'
import { useState } from 'react'

import { FORM_WORDING } from './formMessages'
import { CODE_LENGTH, isPlausibleEmail, normalizeCode, normalizeEmail } from './inputRules'
import { rememberPasswordReset } from './passwordReset'
import type { SignInStep } from './signInSteps'
import { sessionActivationHandler, useAuthFlow } from './useAuthFlow'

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
  // The service refuses to finish a sign-in twice, so after a failed activation only that is repeated.
  const [finished, setFinished] = useState<{ address: string; sessionId: string } | null>(null)

  const address = normalizeEmail(email)
  const isResetting = step === 'reset-email' || step === 'reset-code'
  const waitingSession =
    finished?.address === address && !isResetting ? finished.sessionId : undefined

  async function activate(sessionId: string) {
    await setActive?.({
      session: sessionId,
      navigate: sessionActivationHandler((task) =>
        flow.unsupported('sign-in', `session has a pending task "${task}"`),
      ),
    })
  }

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
    setFinished({ address, sessionId: createdSessionId })
    resume?.onSessionCreated?.(result.id ?? null, createdSessionId)
    await activate(createdSessionId)
  }

  const finishOrConfirmDevice = (result: SignInAttempt) =>
    result.status === 'needs_client_trust' ? confirmDevice(result) : finish(result)

  const submitSignIn = () =>
    flow.run('sign in', async () => {
      if (!signIn) return
      if (waitingSession) return activate(waitingSession)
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
      if (waitingSession) return activate(waitingSession)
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
      if (waitingSession) return activate(waitingSession)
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
      setPassword('')
      setCode('')
      setStep(step === 'sign-in' ? 'reset-email' : 'sign-in')
    },
  }
}
