import { useRouter } from 'expo-router'
import { useRef } from 'react'
import type { TextInput } from 'react-native'

import { useSession } from '@/foundations/account/session'
import { Button } from '@/ui/controls/Button'

import { AuthActions, AuthFooter, AuthLink } from '../kit/AuthActions'
import { AuthLayout } from '../kit/AuthLayout'
import { AuthMessages } from '../kit/AuthMessages'
import { AuthUnavailable, type BackLink } from '../kit/AuthUnavailable'
import { CodeField } from '../kit/CodeField'
import { EmailField } from '../kit/EmailField'
import { PasswordField } from '../kit/PasswordField'
import { placeError } from './formMessages'
import { SIGN_IN_STEPS } from './signInSteps'
import { type ResumedSignIn, useSignInFlow } from './useSignInFlow'

type SignInScreenProps = { resume?: ResumedSignIn; back?: BackLink; notice?: string }

export function SignInScreen(props: SignInScreenProps) {
  const { mode } = useSession()
  return mode === 'clerk' ? <ClerkSignIn {...props} /> : <AuthUnavailable back={props.back} />
}

export function ClerkSignIn({ resume, back, notice }: SignInScreenProps) {
  const router = useRouter()
  const signIn = useSignInFlow(resume)
  const { flow, step } = signIn
  const { title, subtitle, action, link, fields } = SIGN_IN_STEPS[step]
  const error = placeError(flow, fields)
  const submit = () => void signIn.submit()
  const passwordInput = useRef<TextInput>(null)

  return (
    <AuthLayout
      title={title}
      subtitle={subtitle(signIn.addressee)}
      onSubmit={submit}
      footer={
        <AuthFooter
          prompt="New to Orvo?"
          link="Create an account"
          disabled={flow.busy}
          onPress={() => router.replace('/sign-up')}
        />
      }
    >
      {fields.includes('email') ? (
        <EmailField
          value={signIn.email}
          onChangeText={signIn.setEmail}
          onSubmit={signIn.submit}
          next={signIn.password ? undefined : passwordInput}
          editable={!flow.busy}
          error={error.of('email')}
        />
      ) : null}
      {fields.includes('password') ? (
        <PasswordField
          key={step}
          ref={passwordInput}
          label={step === 'new-password' ? 'New password' : 'Password'}
          newPassword={step === 'new-password'}
          autoFocus={step === 'new-password'}
          value={signIn.password}
          onChangeText={signIn.setPassword}
          onSubmitEditing={submit}
          editable={!flow.busy}
          error={error.of('password')}
        />
      ) : null}
      {fields.includes('code') ? (
        <CodeField
          key={step}
          value={signIn.code}
          onChangeText={signIn.changeCode}
          onSubmitEditing={submit}
          editable={!flow.busy}
          error={error.of('code')}
        />
      ) : null}
      <AuthMessages
        error={error.ofForm}
        notice={flow.notice ?? (step === 'sign-in' ? notice : null)}
      />
      <AuthActions>
        <Button
          label={action}
          variant="primary"
          size="large"
          loading={flow.busy}
          disabled={!signIn.isLoaded}
          onPress={submit}
        />
        {fields.includes('code') ? (
          <AuthLink
            label="Send a new code"
            disabled={flow.busy}
            onPress={() => void signIn.sendNewCode()}
          />
        ) : null}
        <AuthLink label={link} disabled={flow.busy} onPress={signIn.changeStep} />
        {back ? <AuthLink label={back.label} disabled={flow.busy} onPress={back.onPress} /> : null}
      </AuthActions>
    </AuthLayout>
  )
}
