import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import { pageParameter } from '@/platform/links/pageAddress'
import { mockMacScenario } from '@/platform/mac/macShell'
import { mockMacSession } from '@/platform/mac/mockMacSession'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { OrvoAuthError } from './authErrors'

const NAME_LENGTH = 80
const EMAIL_LENGTH = 120

const firstSession = (): SessionValue => ({
  isLoaded: true,
  isSignedIn: true,
  userId: 'dev-bypass',
  sessionId: null,
  mode: 'dev-bypass',
  displayName: pageParameter('devName')?.slice(0, NAME_LENGTH) ?? null,
  imageUrl: null,
  email: pageParameter('devEmail')?.slice(0, EMAIL_LENGTH) ?? null,
  getToken: async () => null,
  signOut: async () => {
    throw new OrvoAuthError(
      'Sign out is not available in dev mode: there is no session. Set PUBLIC_CLERK_PUBLISHABLE_KEY to use real sign-in.',
    )
  },
})

/** Signed in without anyone signing in: for development on sample data only. */
export function DevBypassSession({ children }: { children: ReactNode }) {
  const [session] = useState(firstSession)
  const macSessionId = useSyncExternalStore(
    mockMacSession.subscribe,
    mockMacSession.getSnapshot,
    mockMacSession.getSnapshot,
  )
  useEffect(() => {
    console.warn(
      '[auth] dev-bypass: PUBLIC_CLERK_PUBLISHABLE_KEY is not set, running signed in without a token against mock data.',
    )
  }, [])

  const value = mockMacScenario() ? sessionOfMac(session, macSessionId) : session
  return (
    <SessionContext.Provider value={value}>
      <View style={styles.screen}>
        {children}
        <DevModeBanner />
      </View>
    </SessionContext.Provider>
  )
}

/** In the sample Mac window people sign in and out through the Mac. */
const sessionOfMac = (session: SessionValue, sessionId: string | null): SessionValue => ({
  ...session,
  isSignedIn: sessionId !== null,
  userId: sessionId === null ? null : session.userId,
  sessionId,
  signOut: async () => mockMacSession.signOut(),
})

function DevModeBanner() {
  const { colors } = useTheme()
  const { bottom } = useSafeAreaInsets()
  return (
    <View
      accessible
      role="note"
      accessibilityLabel="Dev mode. Not signed in."
      style={[
        styles.banner,
        { bottom: bottom + 56, borderColor: colors.warn, backgroundColor: colors.warnSoft },
      ]}
    >
      <AppText variant="caption" tone="warnText">
        Dev mode · not signed in
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  banner: {
    position: 'absolute',
    left: spacing.sm,
    pointerEvents: 'none',
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xxs,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
})
