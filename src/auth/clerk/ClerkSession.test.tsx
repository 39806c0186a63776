import { act, render, screen } from '@testing-library/react-native'
import { StrictMode } from 'react'
import { Text } from 'react-native'

import { useSession } from '@/foundations/account/session'
import * as reporting from '@/foundations/reporting/reporting'

import { appendStatus, type ClerkStatus, statusSequence } from './clerkLoad'
import { ClerkSessionBridge } from './ClerkSession'

// The identity service's client, as far as the app watches it.
const mockNothing = { isLoaded: false, isSignedIn: false, userId: null, sessionId: null }
let mockAuth: Record<string, unknown>
const mockClient = {
  client: undefined as { id: string } | undefined,
  status: 'loading',
  listeners: new Set<(status: string) => void>(),
  on(_event: string, listener: (status: string) => void) {
    this.listeners.add(listener)
    listener(this.status)
  },
  off(_event: string, listener: (status: string) => void) {
    this.listeners.delete(listener)
  },
  addListener: () => () => {},
}
jest.mock('@clerk/expo', () => ({
  ClerkProvider: null,
  useAuth: () => mockAuth,
  useClerk: () => mockClient,
  useUser: () => ({
    user: mockAuth.userId && {
      fullName: null,
      username: 'ada',
      hasImage: false,
      imageUrl: 'https://images.test/default.png',
      primaryEmailAddress: { emailAddress: 'ada@example.com' },
    },
  }),
}))
jest.mock('expo-secure-store', () => ({
  getItemAsync: async () => {
    throw new Error('locked')
  },
}))
jest.mock('expo-splash-screen', () => ({ hideAsync: async () => {} }))

let failures: jest.SpyInstance
let recoveries: jest.SpyInstance

beforeEach(() => {
  jest.useFakeTimers()
  for (const level of ['warn', 'error', 'info'] as const) {
    jest.spyOn(console, level).mockImplementation(() => {})
  }
  failures = jest.spyOn(reporting, 'captureException').mockImplementation(() => {})
  recoveries = jest.spyOn(reporting, 'captureMessage').mockImplementation(() => {})
  mockAuth = mockNothing
  mockClient.client = undefined
  mockClient.status = 'loading'
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

function App() {
  const { getToken, signOut, ...session } = useSession()
  return <Text>{JSON.stringify(session)}</Text>
}
const app = () => (
  <StrictMode>
    <ClerkSessionBridge resourceCacheEnabled>
      <App />
    </ClerkSessionBridge>
  </StrictMode>
)
const open = async () => {
  render(app())
  await act(async () => {})
}
async function become(status: string, auth = mockAuth, clientId?: string) {
  mockAuth = auth
  mockClient.status = status
  mockClient.client = clientId ? { id: clientId } : undefined
  await act(async () => mockClient.listeners.forEach((listener) => listener(status)))
  screen.rerender(app())
}
const session = () => JSON.parse(screen.getByText(/^{/).props.children)

const ada = { isLoaded: true, isSignedIn: true, userId: 'ada', sessionId: 'sess_1' }
const nobody = { ...mockNothing, isLoaded: true }

test('who is signed in reaches the app, and stays when the client loses its footing', async () => {
  await open()
  expect(session()).toMatchObject({ isLoaded: false, isSignedIn: false })
  await become('ready', ada, 'client_1')
  expect(session()).toEqual({
    ...ada,
    mode: 'clerk',
    displayName: 'ada',
    imageUrl: null,
    email: 'ada@example.com',
  })

  await become('degraded', nobody, 'client_DUMMY_ID')
  expect(session()).toMatchObject({ isLoaded: true, isSignedIn: true, userId: 'ada' })
  expect(failures).not.toHaveBeenCalled()
})

test('a slow start is told after 15 seconds, then that it failed, each reported once', async () => {
  await open()
  await act(() => jest.advanceTimersByTimeAsync(14_900))
  expect(screen.queryByRole('alert')).toBeNull()
  await act(() => jest.advanceTimersByTimeAsync(100))
  expect(screen.getByText('Sign-in is taking a while')).toBeVisible()
  await become('error')
  expect(screen.getByText('Orvo could not reach sign-in')).toBeVisible()

  expect(failures.mock.calls.map(([, code, { tags }]) => [code, tags.authProblem])).toEqual([
    ['auth.load', 'timeout'],
    ['auth.load', 'error'],
  ])
  expect(failures.mock.calls[0][2]).toEqual({
    tags: {
      authProblem: 'timeout',
      clerkStatuses: 'loading',
      offlineStart: 'pending',
      clientToken: 'unknown',
      resourceCache: 'enabled',
      resourceCacheUsed: false,
    },
    context: {
      authProblem: 'timeout',
      clerkStatuses: 'loading',
      offlineStart: 'pending',
      clientTokenPresent: null,
      resourceCacheEnabled: true,
      resourceCacheUsed: false,
      elapsedMs: 15_000,
    },
  })
})

test('offline with nothing saved the app waits, and opens by itself once it is online', async () => {
  await open()
  await become('degraded', nobody, 'client_DUMMY_ID')
  expect(screen.getByText(/continues by itself as soon as it is back online/)).toBeVisible()
  expect(failures.mock.calls[0][2].tags).toMatchObject({
    offlineStart: 'cache_miss',
    resourceCacheUsed: true,
  })

  await become('ready', nobody, 'client_1')
  expect(session()).toMatchObject({ isLoaded: true, isSignedIn: false })
  await become('ready', ada, 'client_1')
  expect(recoveries.mock.calls).toEqual([
    [
      'auth.load_recovered',
      expect.objectContaining({
        tags: {
          authProblem: 'cache_miss',
          clerkStatuses: 'loading>degraded>ready',
          offlineStart: 'online',
        },
      }),
      'info',
    ],
  ])
})

test('offline with a saved session the app opens at once', async () => {
  await open()
  await become('degraded', ada, 'client_1')
  expect(session()).toMatchObject({ isLoaded: true, isSignedIn: true })
  expect(failures).not.toHaveBeenCalled()
})

test('however long a start takes, its beginning and its latest state are kept', () => {
  const reports: ClerkStatus[] = ['loading', 'loading', 'error', 'other', 'error', 'other']
  const all = [...reports, 'error', 'other', 'error', 'ready'] as ClerkStatus[]
  const steps = all.reduce<readonly ClerkStatus[]>(appendStatus, [])
  expect(statusSequence(steps)).toBe('loading>error>other>error>other>error>other>ready')
})
