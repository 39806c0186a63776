import { useRouter } from 'expo-router'
import { type ReactNode, useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useSession } from '@/foundations/account/session'
import { useMe } from '@/foundations/account/useMe'
import { useViewerReadiness } from '@/foundations/api/backendContext'
import { useViewerStatus } from '@/foundations/api/viewerReadiness'
import {
  consentAllowed,
  syncRememberedConsent,
  useConsentRefusal,
  useRememberedConsent,
} from '@/foundations/consent/consentMemory'
import {
  aiProcessingOf,
  disclosureToGrant,
  latestVersionOf,
} from '@/foundations/consent/disclosures'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { showAlert } from '@/platform/notices/alerts'
import { Button } from '@/ui/controls/Button'
import { dismissToStart } from '@/ui/navigation/dismissModal'
import { Screen } from '@/ui/screen/Screen'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { Disclosure } from './disclosureBlocks'
import { DisclosureBlocks, PrivacyPolicyLink } from './DisclosureText'
import { useGrantConsent } from './useGrantConsent'

export const ACCOUNT_SLOW_MS = 8000
export const ACCOUNT_SLOW_HINT = 'Still loading. Check your connection.'

/** Shows the screen inside only to people who have allowed AI processing, and asks everyone else. */
export function ConsentGate({ children }: { children: ReactNode }) {
  const me = useMe()
  const { isOpen, renew } = useConsent(me.data)
  if (isOpen) return children
  const accountError = me.error && userMessageFor(me.error)
  if (!me.data) return <WaitingForAccount error={accountError} />
  return (
    <AskForConsent
      disclosure={disclosureToGrant(latestVersionOf(aiProcessingOf(me.data)))}
      accountError={accountError}
      onGranted={renew}
    />
  )
}

function useConsent(account: ReturnType<typeof useMe>['data']) {
  const userId = useSession().userId ?? null
  const viewer = useViewerStatus(useViewerReadiness())
  const remembered = useRememberedConsent()
  const refusals = useConsentRefusal()
  // Null right after a grant: whatever was refused until now was refused without it.
  const [seenRefusals, setSeenRefusals] = useState<number | null>(refusals)
  if (seenRefusals === null) setSeenRefusals(refusals)
  const [wasOpen, setWasOpen] = useState(false)

  const state = account ? aiProcessingOf(account) : undefined
  const serverAllowed = state?.allowed
  useEffect(() => syncRememberedConsent(userId, serverAllowed), [userId, serverAllowed])

  const freshAfterRefusal = seenRefusals === null || seenRefusals === refusals
  const allowed = consentAllowed({
    freshAfterRefusal,
    serverAllowed,
    accountReady: viewer.state === 'ready' && (!account || state !== undefined),
    remembered,
    userId,
  })
  // Only a plain no closes it again. An account that is still on its way must not cut off a recording
  // that began on the remembered consent.
  const isOpen = allowed || (wasOpen && freshAfterRefusal && serverAllowed !== false)
  if (isOpen !== wasOpen) setWasOpen(isOpen)

  return { isOpen, renew: () => setSeenRefusals(null) }
}

function WaitingForAccount({ error }: { error: string | null }) {
  const router = useRouter()
  const isSlow = useIsSlow(error === null)
  return (
    <Screen edges={['top', 'bottom']} contentStyle={styles.column}>
      <Title />
      {error === null ? <LoadingView label="Loading your account" /> : <Problem text={error} />}
      {isSlow ? (
        <AppText tone="muted" align="center" accessibilityLiveRegion="polite">
          {ACCOUNT_SLOW_HINT}
        </AppText>
      ) : null}
      <Button label="Not now" onPress={() => dismissToStart(router)} />
    </Screen>
  )
}

function useIsSlow(waiting: boolean): boolean {
  const [isSlow, setSlow] = useState(false)
  useEffect(() => {
    if (!waiting) return
    const timer = setTimeout(() => setSlow(true), ACCOUNT_SLOW_MS)
    return () => {
      clearTimeout(timer)
      setSlow(false)
    }
  }, [waiting])
  return isSlow
}

type AskForConsentProps = {
  disclosure: Disclosure
  accountError: string | null
  onGranted: () => void
}

function AskForConsent({ disclosure, accountError, onGranted }: AskForConsentProps) {
  const router = useRouter()
  const { colors } = useTheme()
  const { state, mutate } = useGrantConsent()
  const grantError = state.status === 'error' ? userMessageFor(state.error) : null

  async function allow() {
    if (await mutate(disclosure.version)) onGranted()
  }
  function decline() {
    showAlert({
      title: 'AI processing is off',
      message:
        'Orvo cannot transcribe recordings or create recaps and drafts until you allow AI processing.',
    })
    dismissToStart(router)
  }

  return (
    <Screen
      edges={['top', 'bottom']}
      contentStyle={styles.column}
      footer={
        <View
          style={[styles.footer, { borderTopColor: colors.line, backgroundColor: colors.canvas }]}
        >
          <View style={styles.actions}>
            {grantError ? (
              <AppText
                tone="bad"
                numberOfLines={3}
                accessibilityRole="alert"
                accessibilityLabel={grantError}
              >
                {grantError}
              </AppText>
            ) : null}
            <Button
              label="Allow"
              variant="primary"
              size="large"
              loading={state.status === 'running'}
              onPress={() => void allow()}
            />
            <Button label="Not now" size="large" onPress={decline} />
          </View>
        </View>
      }
    >
      <Title />
      {accountError ? <Problem text={accountError} /> : null}
      <DisclosureBlocks disclosure={disclosure} />
      <PrivacyPolicyLink />
    </Screen>
  )
}

const Title = () => (
  <AppText variant="title" accessibilityRole="header">
    Allow AI processing?
  </AppText>
)

const Problem = ({ text }: { text: string }) => (
  <AppText tone="bad" accessibilityRole="alert">
    {text}
  </AppText>
)

const styles = StyleSheet.create({
  column: { gap: 20 },
  footer: {
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  actions: { width: '100%', maxWidth: 720, alignSelf: 'center', gap: spacing.sm },
})
