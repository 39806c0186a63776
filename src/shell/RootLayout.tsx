import { DarkTheme, DefaultTheme, Stack, type Theme, ThemeProvider } from 'expo-router'
import { StatusBar } from 'expo-status-bar'
import { useEffect, useState } from 'react'
import { Platform } from 'react-native'

import { OrvoAuthProvider } from '@/auth/OrvoAuthProvider'
import { useSession } from '@/foundations/account/session'
import { MockBackendProvider } from '@/foundations/api/MockBackendProvider'
import { describeError } from '@/foundations/errors/errorTexts'
import { LiveBackendProvider } from '@/foundations/live/LiveBackendProvider'
import { captureException } from '@/foundations/reporting/reporting'
import { type BackendConfig, resolveBackendConfig } from '@/foundations/settings/backendMode'
import { env } from '@/foundations/settings/env'
import { MacShellSession } from '@/mac/window/MacShellSession'
import { useEmptyDeletedAccounts } from '@/recording/upload/deleteEverywhere'
import { useForgetSignedOutAccount } from '@/reminders/useForgetSignedOutAccount'
import { ActionMenuHost } from '@/ui/hosts/ActionMenuHost'
import { AlertHost } from '@/ui/hosts/AlertHost'
import { AppSheetHost } from '@/ui/hosts/AppSheetHost'
import { OfflineNotice } from '@/ui/states/OfflineNotice'
import { useAppearanceLoaded } from '@/ui/theme/appearance'
import { useTheme } from '@/ui/theme/useTheme'
import { useWidgetsSignedOut } from '@/widgets/useWidgetsSignedOut'

import { BrowserSetup } from './BrowserSetup'
import { ConfigErrorView } from './ConfigErrorView'
import { mainLandmark } from './mainLandmark'
import { SampleDataPill } from './SampleDataPill'
import { hideSplash } from './start'
import { Waiting } from './Waiting'

export function RootLayout() {
  return (
    <OrvoAuthProvider>
      <MacShellSession>
        <AppShell />
      </MacShellSession>
    </OrvoAuthProvider>
  )
}

type BackendChoice = { ok: true; config: BackendConfig } | { ok: false; error: unknown }

export function resolveBackend(): BackendChoice {
  try {
    const { apiMode, convexUrl } = env
    // Never guessed: sample data instead of one's own account must be a choice of the build.
    return { ok: true, config: resolveBackendConfig({ apiMode, convexUrl, isDev: false }) }
  } catch (error) {
    captureException(error, 'app.config')
    console.error(`[app] cannot start: ${describeError(error)}`)
    return { ok: false, error }
  }
}

function AppShell() {
  const session = useSession()
  const isLoaded = useAppearanceLoaded() && session.isLoaded
  const [backend] = useState(resolveBackend)
  useForgetSignedOutAccount()
  useEmptyDeletedAccounts()
  useWidgetsSignedOut()

  useEffect(() => {
    if (isLoaded) hideSplash()
  }, [isLoaded])

  if (!isLoaded) return <Waiting />
  if (!backend.ok) return <ConfigErrorView error={backend.error} />
  return (
    <NavigationTheme>
      <BrowserSetup />
      <ActionMenuHost />
      <AppSheetHost />
      <AlertHost />
      {backend.config.mode === 'live' ? (
        <LiveBackendProvider convexUrl={backend.config.convexUrl}>
          <Navigator signedIn={session.isSignedIn} />
          <OfflineNotice />
        </LiveBackendProvider>
      ) : (
        <MockBackendProvider>
          <Navigator signedIn={session.isSignedIn} />
          {session.mode === 'clerk' ? <SampleDataPill /> : null}
        </MockBackendProvider>
      )}
    </NavigationTheme>
  )
}

const FONTS = '-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif'

const systemFonts = (fonts: Theme['fonts']): Theme['fonts'] => ({
  regular: { ...fonts.regular, fontFamily: FONTS },
  medium: { ...fonts.medium, fontFamily: FONTS },
  bold: { ...fonts.bold, fontFamily: FONTS },
  heavy: { ...fonts.heavy, fontFamily: FONTS },
})

function NavigationTheme({ children }: { children: React.ReactNode }) {
  const { scheme, colors } = useTheme()
  const base = scheme === 'dark' ? DarkTheme : DefaultTheme
  const theme: Theme = {
    ...base,
    // Headers that the router draws in a browser speak with the page's own voice.
    fonts: Platform.OS === 'web' ? systemFonts(base.fonts) : base.fonts,
    colors: {
      primary: colors.orvo,
      background: colors.canvas,
      card: colors.surface,
      text: colors.ink,
      border: colors.line,
      notification: colors.bad,
    },
  }
  return (
    <ThemeProvider value={theme}>
      <StatusBar style={scheme === 'dark' ? 'light' : 'dark'} />
      {children}
    </ThemeProvider>
  )
}

function Navigator({ signedIn }: { signedIn: boolean }) {
  return (
    <Stack screenOptions={{ headerShown: false }} screenLayout={mainLandmark}>
      <Stack.Protected guard={signedIn}>
        <Stack.Screen name="(app)" />
      </Stack.Protected>
      <Stack.Protected guard={!signedIn}>
        <Stack.Screen name="(auth)" />
      </Stack.Protected>
    </Stack>
  )
}
