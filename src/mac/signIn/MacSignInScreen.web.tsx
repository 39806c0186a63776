import { useRouter } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { AuthMark } from '@/auth/kit/AuthMark'
import { useSession } from '@/foundations/account/session'
import { useApi } from '@/foundations/api/backendContext'
import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { describeError } from '@/foundations/errors/errorTexts'
import { isRefusal, OrvoApiError } from '@/foundations/errors/orvoApiError'
import { Button } from '@/ui/controls/Button'
import { Panel } from '@/ui/lists/Panel'
import { leaveLonePage } from '@/ui/navigation/dismissModal'
import { MessagePage, type MessagePageProps } from '@/ui/screen/MessagePage'
import { Screen } from '@/ui/screen/Screen'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { Fact } from '../links/Fact'
import { SIGN_IN_WORDING as WORDING } from '../links/macWording'
import type { MacSignInScreenProps } from './MacSignInScreen.types'
import { rememberPendingSignIn } from './pendingSignIn'
import { MAC_FALLBACK_NAME, openMacApp, signedInAddress, type SignInRequest } from './signInRequest'

/** Gives the browser a moment to hand over to the Mac app before the page says that it has. */
const SETTLE_MS = 1000

type Phase =
  | { kind: 'ask' | 'working' | 'cancelled' }
  | { kind: 'handed'; address: string; expiresAt: number }
  | { kind: 'expired' }
  | { kind: 'failed'; error: unknown }

/**
 * Signs Orvo for Mac in to the account of this browser. Opening the page approves nothing: anybody can send
 * such a link, and only a press of "Continue" asks for the code that signs a Mac in.
 */
export function MacSignInScreen({ request }: MacSignInScreenProps) {
  const router = useRouter()
  const { isSignedIn } = useSession()
  if (!request) {
    return (
      <Message title={WORDING.incompleteTitle} body={WORDING.incompleteBody}>
        <LeaveButton />
      </Message>
    )
  }
  if (!isSignedIn) {
    const signIn = () => {
      rememberPendingSignIn(request)
      router.replace('/sign-in')
    }
    return (
      <Message title={WORDING.signedOutTitle} body={WORDING.signedOutBody}>
        <Button label={WORDING.signIn} variant="primary" block={false} onPress={signIn} />
      </Message>
    )
  }
  // Another link is another question.
  return <SignInQuestion key={`${request.challenge} ${request.state}`} request={request} />
}

function SignInQuestion({ request }: { request: SignInRequest }) {
  const api = useApi()
  const router = useRouter()
  const { email } = useSession()
  const [phase, setPhase] = useState<Phase>({ kind: 'ask' })
  const oneAtATime = useOneAtATime()

  async function approve() {
    setPhase({ kind: 'working' })
    try {
      const { code, expiresIn } = await api.approveMacSignIn({
        challenge: request.challenge,
        deviceName: request.name ?? MAC_FALLBACK_NAME,
        platform: 'macos',
        ...(request.version && { appVersion: request.version }),
      })
      const address = signedInAddress(code, request.state)
      const expiresAt = Date.now() + expiresIn * 1000
      await openMacApp(address)
      await new Promise((resolve) => setTimeout(resolve, SETTLE_MS))
      setPhase({ kind: 'handed', address, expiresAt })
    } catch (error) {
      console.warn(`[macs] could not sign Orvo for Mac in: ${describeError(error)}`)
      setPhase({ kind: 'failed', error })
    }
  }

  switch (phase.kind) {
    case 'ask':
      return (
        <Question
          request={request}
          account={email || WORDING.accountUnknown}
          onContinue={() => void oneAtATime(approve)}
          onCancel={() => setPhase({ kind: 'cancelled' })}
        />
      )
    case 'working':
      return <Message title={WORDING.working} busy />
    case 'cancelled':
      return (
        <Message title={WORDING.cancelledTitle} body={WORDING.cancelledBody}>
          <LeaveButton />
        </Message>
      )
    case 'expired':
      return (
        <Message title={WORDING.expiredTitle} body={WORDING.expiredBody}>
          <LeaveButton />
        </Message>
      )
    case 'handed': {
      const { address, expiresAt } = phase
      const openAgain = () =>
        Date.now() < expiresAt ? void openMacApp(address) : setPhase({ kind: 'expired' })
      return (
        <Message title={WORDING.handedTitle} body={WORDING.handedBody}>
          <Button label={WORDING.openApp} variant="primary" block={false} onPress={openAgain} />
          <AppText variant="small" tone="muted" align="center">
            {WORDING.nothingHappened}
          </AppText>
          <LeaveButton />
        </Message>
      )
    }
    case 'failed': {
      if (problemOf(phase.error) === 'invalid_state') {
        return (
          <Message title={WORDING.limitTitle} body={WORDING.limitBody}>
            <Button
              label={WORDING.yourMacs}
              variant="primary"
              block={false}
              onPress={() => leaveLonePage(router, '/settings/macs')}
            />
          </Message>
        )
      }
      return (
        <Message title={WORDING.failedTitle} body={failureText(phase.error)}>
          <Button
            label={WORDING.tryAgain}
            variant="primary"
            block={false}
            onPress={() => void oneAtATime(approve)}
          />
          <LeaveButton />
        </Message>
      )
    }
  }
}

const problemOf = (error: unknown) => (error instanceof OrvoApiError ? error.problem : null)

function failureText(error: unknown): string {
  if (problemOf(error) === 'account_deletion_pending') return WORDING.deleting
  if (isRefusal(error, 'rate_limited')) return WORDING.rateLimited
  return WORDING.genericFailure
}

type QuestionProps = {
  request: SignInRequest
  account: string
  onContinue: () => void
  onCancel: () => void
}

const Question = ({ request, account, onContinue, onCancel }: QuestionProps) => (
  <Screen edges={['top', 'bottom']} contentStyle={styles.page}>
    <View style={styles.column}>
      <AuthMark />
      <AppText variant="heading" accessibilityRole="header" aria-level={1} align="center">
        {WORDING.title}
      </AppText>
      <Panel style={styles.facts}>
        <Fact label={WORDING.accountLabel} value={account} />
        <Fact label={WORDING.macLabel} value={request.name ?? WORDING.macNameUnknown}>
          {request.name ? WORDING.macNameNote : undefined}
        </Fact>
      </Panel>
      <AppText>{WORDING.whatItDoes}</AppText>
      <Note tone="bad" icon="exclamationmark.triangle.fill">
        {WORDING.warning}
      </Note>
      <Button label={WORDING.continue} variant="primary" onPress={onContinue} />
      <Button label={WORDING.cancel} onPress={onCancel} />
    </View>
  </Screen>
)

/** Whoever had to sign in on the way here has no other page open. */
function LeaveButton() {
  const router = useRouter()
  const { isSignedIn } = useSession()
  return (
    <Button
      label={isSignedIn ? WORDING.backToToday : WORDING.signIn}
      block={false}
      onPress={() => leaveLonePage(router)}
    />
  )
}

const Message = (message: MessagePageProps) => <MessagePage mark={<AuthMark />} {...message} />

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center' },
  column: { width: '100%', maxWidth: 420, alignSelf: 'center', gap: spacing.md },
  facts: { gap: spacing.md },
})
