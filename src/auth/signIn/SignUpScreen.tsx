import { useRouter } from 'expo-router'
import { useRef } from 'react'
import { type TextInput, View } from 'react-native'

import { useSession } from '@/foundations/account/session'
import { Button } from '@/ui/controls/Button'

import { AuthActions, AuthFooter, AuthLink } from '../kit/AuthActions'
import { AuthLayout } from '../kit/AuthLayout'
import { AuthMessages } from '../kit/AuthMessages'
import { AuthTextField } from '../kit/AuthTextField'
import { AuthUnavailable } from '../kit/AuthUnavailable'
import { CodeField } from '../kit/CodeField'
import { EmailField } from '../kit/EmailField'
import { PasswordField } from '../kit/PasswordField'
import { placeError } from './formMessages'
import { CODE_LENGTH } from './inputRules'
import { SignUpAgreement } from './SignUpAgreement'
import { useSignUpFlow } from './useSignUpFlow'

export function SignUpScreen() {
  const { mode } = useSession()
  return mode === 'clerk' ? <ClerkSignUp /> : <AuthUnavailable />
}

export function ClerkSignUp() {
  const signUp = useSignUpFlow()
  return signUp.step === 'details' ? <DetailsStep {...signUp} /> : <CodeStep {...signUp} />
}

type StepProps = ReturnType<typeof useSignUpFlow>

function DetailsStep({ flow, isLoaded, typed, change, createAccount }: StepProps) {
  const error = placeError(flow, ['first_name', 'last_name', 'email', 'password'])
  const submit = () => void createAccount()
  const passwordInput = useRef<TextInput>(null)
  return (
    <AuthLayout
      title="Create your account"
      subtitle="Your card, your meetings, your follow-ups."
      onSubmit={submit}
      footer={<SignInFooter disabled={flow.busy} />}
    >
      <AuthTextField
        label="First name (optional)"
        name="given-name"
        textContentType="givenName"
        autoComplete="given-name"
        autoCapitalize="words"
        value={typed.firstName}
        onChangeText={(firstName) => change({ firstName })}
        editable={!flow.busy}
        error={error.of('first_name')}
      />
      <AuthTextField
        label="Last name (optional)"
        name="family-name"
        textContentType="familyName"
        autoComplete="family-name"
        autoCapitalize="words"
        value={typed.lastName}
        onChangeText={(lastName) => change({ lastName })}
        editable={!flow.busy}
        error={error.of('last_name')}
      />
      <EmailField
        placeholder="you@example.com"
        returnKeyType="send"
        value={typed.email}
        onChangeText={(email) => change({ email })}
        onSubmit={createAccount}
        next={typed.password ? undefined : passwordInput}
        editable={!flow.busy}
        error={error.of('email')}
      />
      <PasswordField
        newPassword
        ref={passwordInput}
        value={typed.password}
        onChangeText={(password) => change({ password })}
        onSubmitEditing={submit}
        editable={!flow.busy}
        error={error.of('password')}
      />
      <AuthMessages error={error.ofForm} notice={flow.notice} />
      <AuthActions>
        <View>
          {/* Where the identity service asks browsers for proof that a person is signing up. */}
          <View nativeID="clerk-captcha" />
          <Button
            label="Continue"
            variant="primary"
            size="large"
            loading={flow.busy}
            disabled={!isLoaded}
            onPress={submit}
          />
        </View>
        <SignUpAgreement />
      </AuthActions>
    </AuthLayout>
  )
}

function CodeStep({ flow, isLoaded, address, code, ...signUp }: StepProps) {
  const router = useRouter()
  const error = placeError(flow, ['code'])
  const submit = () => void signUp.verify()
  return (
    <AuthLayout
      title="Check your email"
      subtitle={`We sent a ${CODE_LENGTH}-digit code to ${address}.`}
      onSubmit={submit}
      footer={<SignInFooter disabled={flow.busy} />}
    >
      <CodeField
        placeholder="000000"
        returnKeyType="done"
        value={code}
        onChangeText={signUp.changeCode}
        onSubmitEditing={submit}
        editable={!flow.busy}
        error={error.of('code')}
      />
      <AuthMessages error={error.ofForm} notice={flow.notice} />
      <AuthActions>
        <Button
          label="Verify code"
          variant="primary"
          size="large"
          loading={flow.busy}
          disabled={!isLoaded}
          onPress={submit}
        />
        <SignUpAgreement />
        <AuthLink
          label="Send a new code"
          disabled={flow.busy}
          onPress={() => void signUp.sendNewCode()}
        />
        <AuthLink
          label="Back to sign in"
          disabled={flow.busy}
          onPress={() => router.replace('/sign-in')}
        />
        <AuthLink label="Change details" disabled={flow.busy} onPress={signUp.changeDetails} />
      </AuthActions>
    </AuthLayout>
  )
}

function SignInFooter({ disabled }: { disabled: boolean }) {
  const router = useRouter()
  return (
    <AuthFooter
      prompt="Already have an account?"
      link="Sign in"
      disabled={disabled}
      onPress={() => router.replace('/sign-in')}
    />
  )
}
