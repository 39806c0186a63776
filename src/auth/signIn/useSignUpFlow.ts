import { useSignUp } from '@clerk/expo/legacy'
import { useState } from 'react'

import { OrvoAuthError } from '../authErrors'
import { FORM_WORDING } from './formMessages'
import {
  CODE_LENGTH,
  isPlausibleEmail,
  missingSignUpFieldsMessage,
  normalizeCode,
  normalizeEmail,
} from './inputRules'
import { useAuthFlow } from './useAuthFlow'
import { useSessionActivation } from './useSessionActivation'

type SignUpAttempt = NonNullable<ReturnType<typeof useSignUp>['signUp']>

const NOTHING_TYPED = { firstName: '', lastName: '', email: '', password: '' }

/** Creating an account: the person's details, then the code that confirms their address. */
export function useSignUpFlow() {
  const flow = useAuthFlow()
  const { isLoaded, signUp, setActive } = useSignUp()
  const [step, setStep] = useState<'details' | 'code'>('details')
  const [typed, setTyped] = useState(NOTHING_TYPED)
  const [code, setCode] = useState('')
  const activation = useSessionActivation(flow, 'sign-up', setActive)

  const address = normalizeEmail(typed.email)
  const waitingSession = activation.waitingFor(address)
  const change = (part: Partial<typeof NOTHING_TYPED>) =>
    setTyped((before) => ({ ...before, ...part }))

  const activate = (sessionId: string) =>
    flow.step('activate sign-up session', () => activation.activate(sessionId, address))

  async function finish({ createdSessionId }: SignUpAttempt) {
    change({ password: '' })
    if (!createdSessionId) return flow.unsupported('sign-up', 'complete sign-up has no session')
    await activate(createdSessionId)
  }

  function failForMissingFields(operation: string, { status, missingFields }: SignUpAttempt) {
    flow.fail(
      operation,
      new OrvoAuthError(`sign-up is "${status}" with missing fields [${missingFields.join(', ')}]`),
      missingSignUpFieldsMessage(missingFields),
    )
  }

  const createAccount = () =>
    flow.run('create account', async () => {
      if (!signUp) return
      if (waitingSession) return activate(waitingSession)
      if (!isPlausibleEmail(address)) return flow.setError(FORM_WORDING.invalidEmail)
      if (!typed.password) return flow.setError(FORM_WORDING.noFirstPassword)
      const result = await signUp.create({
        emailAddress: address,
        password: typed.password,
        firstName: typed.firstName.trim() || undefined,
        lastName: typed.lastName.trim() || undefined,
      })
      if (result.status === 'complete') return finish(result)
      if (result.missingFields.length > 0) return failForMissingFields('create sign-up', result)
      const sent = await flow.step('send sign-up code', () =>
        result.prepareEmailAddressVerification({ strategy: 'email_code' }),
      )
      if (!sent) return
      setCode('')
      setStep('code')
    })

  const verify = (digits: string) =>
    flow.run('verify sign-up code', async () => {
      if (!signUp) return
      if (waitingSession) return activate(waitingSession)
      if (digits.length !== CODE_LENGTH) return flow.setError(FORM_WORDING.shortCode)
      const result = await signUp.attemptEmailAddressVerification({ code: digits })
      if (result.status === 'complete') return finish(result)
      failForMissingFields('verify sign-up code', result)
    })

  return {
    flow,
    isLoaded,
    step,
    typed,
    change,
    code,
    address,
    createAccount,
    verify: () => verify(code),
    changeCode(text: string) {
      const digits = normalizeCode(text)
      setCode(digits)
      if (digits.length === CODE_LENGTH && digits !== code) void verify(digits)
    },
    sendNewCode: () =>
      flow.run('resend sign-up code', async () => {
        if (!signUp) return
        const sent = await flow.step('resend sign-up code', () =>
          signUp.prepareEmailAddressVerification({ strategy: 'email_code' }),
        )
        if (sent) flow.setNotice(FORM_WORDING.codeSent)
      }),
    changeDetails() {
      flow.clearMessages()
      activation.forget()
      setCode('')
      setStep('details')
    },
  }
}
