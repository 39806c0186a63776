import { type Href, useRouter } from 'expo-router'
import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { AuthMark } from '@/auth/kit/AuthMark'
import { useSession } from '@/foundations/account/session'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { Button } from '@/ui/controls/Button'
import { TextField } from '@/ui/forms/TextField'
import { leaveLonePage } from '@/ui/navigation/dismissModal'
import { MessagePage, type MessagePageProps } from '@/ui/screen/MessagePage'
import { Screen } from '@/ui/screen/Screen'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { AskPanel } from './AskPanel'
import { LINK_WORDING } from './macWording'
import { rememberPendingLink } from './pendingLink'
import { useMacLink } from './useMacLink'

/** Links a Mac by the code it shows. Opening a link never approves anything: only a press does. */
export function LinkScreen({ code: routed }: { code?: string }) {
  const router = useRouter()
  const { isSignedIn, email } = useSession()
  const link = useMacLink(routed)
  const { phase } = link
  // Kept while a code is checked, so that a mistyped letter can be mended.
  const [typed, setTyped] = useState('')

  if (!isSignedIn) {
    const signIn = () => {
      rememberPendingLink(link.code)
      router.replace('/sign-in')
    }
    return (
      <Message title={LINK_WORDING.signedOutTitle} body={LINK_WORDING.signedOutBody}>
        <Button label={LINK_WORDING.signIn} variant="primary" onPress={signIn} />
      </Message>
    )
  }
  switch (phase.kind) {
    case 'checking':
      return <Message title={LINK_WORDING.checking} busy />
    case 'enter':
      return (
        <EnterCode
          title={LINK_WORDING.enterTitle}
          body={LINK_WORDING.enterBody}
          invalid={phase.invalid}
          {...{ typed, setTyped }}
          onSubmit={link.submit}
        />
      )
    case 'not_found':
      return (
        <EnterCode
          title={LINK_WORDING.notFoundTitle}
          body={LINK_WORDING.notFoundBody}
          invalid={false}
          {...{ typed, setTyped }}
          onSubmit={link.submit}
        />
      )
    case 'ask':
      return <AskPanel {...phase} email={email} onDecide={link.decide} />
    case 'approved':
      return (
        <Message title={LINK_WORDING.approvedTitle} body={LINK_WORDING.approvedBody}>
          <YourMacsButton />
          <AppText variant="small" tone="muted" align="center">
            {LINK_WORDING.approvedMistake}
          </AppText>
          <Button label={LINK_WORDING.withdraw} loading={phase.busy} onPress={link.withdraw} />
          {phase.error ? <Note tone="bad">{userMessageFor(phase.error)}</Note> : null}
        </Message>
      )
    case 'too_late':
      return (
        <Message title={LINK_WORDING.tooLateTitle} body={LINK_WORDING.tooLateBody}>
          <YourMacsButton />
        </Message>
      )
    case 'denied':
      return (
        <Message title={LINK_WORDING.deniedTitle} body={LINK_WORDING.deniedBody}>
          <LeaveButton label={LINK_WORDING.done} />
        </Message>
      )
    case 'failed':
      return (
        <Message title={LINK_WORDING.failedTitle} body={userMessageFor(phase.error)}>
          <Button label={LINK_WORDING.tryAgain} variant="primary" onPress={link.tryAgain} />
          <LeaveButton label={LINK_WORDING.cancel} />
        </Message>
      )
  }
}

const Message = (message: MessagePageProps) => <MessagePage mark={<AuthMark />} {...message} />

function LeaveButton({ label, to }: { label: string; to?: Href }) {
  const router = useRouter()
  return <Button label={label} onPress={() => leaveLonePage(router, to)} />
}

const YourMacsButton = () => <LeaveButton label={LINK_WORDING.yourMacs} to="/settings/macs" />

type EnterCodeProps = {
  title: string
  body: string
  invalid: boolean
  typed: string
  setTyped: (text: string) => void
  onSubmit: (typed: string) => void
}

function EnterCode({ title, body, invalid, typed, setTyped, onSubmit }: EnterCodeProps) {
  return (
    <Column>
      <AuthMark />
      <AppText variant="heading" accessibilityRole="header" aria-level={1} align="center">
        {title}
      </AppText>
      <AppText tone="muted" align="center">
        {body}
      </AppText>
      <TextField
        label={LINK_WORDING.codeLabel}
        hint={LINK_WORDING.codeHint}
        error={invalid ? LINK_WORDING.codeInvalid : undefined}
        value={typed}
        onChangeText={setTyped}
        autoCapitalize="characters"
        autoCorrect={false}
        autoComplete="off"
        returnKeyType="go"
        onSubmitEditing={() => onSubmit(typed)}
      />
      <Button label={LINK_WORDING.continue} variant="primary" onPress={() => onSubmit(typed)} />
      <LeaveButton label={LINK_WORDING.cancel} />
    </Column>
  )
}

const Column = ({ children }: { children: ReactNode }) => (
  <Screen edges={['top', 'bottom']} contentStyle={styles.page}>
    <View style={styles.column}>{children}</View>
  </Screen>
)

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center' },
  column: { width: '100%', maxWidth: 420, alignSelf: 'center', gap: spacing.md },
})
