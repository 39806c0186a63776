import { act, render, renderHook, screen } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { Text } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { useSession } from '@/foundations/account/session'
import * as reporting from '@/foundations/reporting/reporting'
import { type BuildSettings, env } from '@/foundations/settings/env'
import * as macShell from '@/platform/mac/macShell'
import { mockMacSession } from '@/platform/mac/mockMacSession'

import { OrvoAuthProvider } from './OrvoAuthProvider'

jest.mock('@/foundations/settings/env', () => ({ env: { apiMode: 'mock' } }))
const settings: BuildSettings = env
jest.mock('./clerk/ClerkSession', () => ({}))
jest.mock('expo-splash-screen', () => ({ hideAsync: jest.fn(async () => {}) }))

const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
}
const App = ({ children }: { children: ReactNode }) => (
  <SafeAreaProvider initialMetrics={metrics}>
    <OrvoAuthProvider>{children}</OrvoAuthProvider>
  </SafeAreaProvider>
)

let reports: jest.SpyInstance
beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  jest.spyOn(console, 'error').mockImplementation(() => {})
  reports = jest.spyOn(reporting, 'captureException').mockImplementation(() => {})
})
afterEach(() => {
  delete settings.clerkPublishableKey
  jest.restoreAllMocks()
})

test('development on sample data needs no sign-in and has nothing to sign out of', async () => {
  const { result } = renderHook(useSession, { wrapper: App })
  expect(result.current).toMatchObject({
    isLoaded: true,
    isSignedIn: true,
    userId: 'dev-bypass',
    sessionId: null,
  })
  expect(await result.current.getToken()).toBeNull()
  await expect(result.current.signOut()).rejects.toThrow('Sign out is not available in dev mode')
  expect(screen.getByLabelText('Dev mode. Not signed in.')).toBeVisible()
})

test('in the sample Mac window people are signed in as long as the Mac says so', async () => {
  jest.spyOn(macShell, 'mockMacScenario').mockReturnValue('signed-in')
  const { result } = renderHook(useSession, { wrapper: App })
  expect(result.current).toMatchObject({ isSignedIn: false, userId: null, sessionId: null })
  act(() => mockMacSession.signIn('mac_1'))
  expect(result.current).toMatchObject({ isSignedIn: true, sessionId: 'mac_1' })
  await act(() => result.current.signOut())
  expect(result.current.isSignedIn).toBe(false)
})

test('a malformed key stops the app, even in development on sample data', () => {
  settings.clerkPublishableKey = 'pk_test_typo'
  render(
    <App>
      <Text>Today</Text>
    </App>,
  )
  expect(screen.getByText('Sign-in is not set up')).toBeVisible()
  expect(screen.queryByText('Today')).toBeNull()
  expect(reports.mock.calls).toEqual([
    [expect.any(Error), 'auth.config', { tags: { reason: 'invalid_publishable_key' } }],
  ])
})
