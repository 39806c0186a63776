import { act, renderHook, waitFor } from '@testing-library/react-native'
import { type ReactNode, StrictMode } from 'react'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import { useApi, useViewerReadiness } from '@/foundations/api/backendContext'
import { api } from '@/foundations/api/functionReferences'
import { useViewerStatus } from '@/foundations/api/viewerReadiness'
import * as consentMemory from '@/foundations/consent/consentMemory'
import type { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useIsOffline } from '@/foundations/queries/connection'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import * as reporting from '@/foundations/reporting/reporting'

import { LiveBackendProvider } from './LiveBackendProvider'
import {
  ConvexServer,
  listen,
  Refusal,
  type ServerFunction,
  tokenFor,
} from './testing/convexServer'
import { socketTo } from './testing/socketTo'
import { useOfflineNotice } from './useOfflineNotice'

// The identity service: who is signed in on this device, and how it hands out tokens.
let mockUser: string | null = null
let mockGetToken: () => Promise<string | null>
jest.mock('@clerk/expo', () => ({
  useAuth: () => ({
    isLoaded: true,
    isSignedIn: mockUser !== null,
    sessionId: mockUser && `session-${mockUser}`,
    getToken: () => mockGetToken(),
  }),
}))

const COUNT = 'people/people:newCount'
const ENSURE_VIEWER = 'identity/users:ensureViewer'

let server: ConvexServer
let address: Awaited<ReturnType<typeof listen>>
let reports: jest.SpyInstance

beforeEach(async () => {
  globalThis.WebSocket = jest.requireActual('ws')
  for (const level of ['warn', 'error', 'log'] as const) {
    jest.spyOn(console, level).mockImplementation(() => {})
  }
  reports = jest.spyOn(reporting, 'captureException').mockImplementation(() => {})
  mockGetToken = async () => mockUser && tokenFor(mockUser)
  mockUser = 'ada'
  server = new ConvexServer({ [ENSURE_VIEWER]: () => ({}), [COUNT]: () => 1 })
  address = await listen(server)
})

afterEach(async () => {
  await address.stop()
  jest.restoreAllMocks()
})

function App({ children }: { children: ReactNode }) {
  const session = { isSignedIn: mockUser !== null, userId: mockUser } as SessionValue
  return (
    <StrictMode>
      <SessionContext.Provider value={session}>
        <LiveBackendProvider convexUrl={address.url}>{children}</LiveBackendProvider>
      </SessionContext.Provider>
    </StrictMode>
  )
}

function openApp() {
  const seen: unknown[] = []
  const app = renderHook(
    () => {
      const count = useOrvoQuery(api.people.people.newCount, {})
      seen.push(count.data)
      const viewer = useViewerReadiness()
      return {
        api: useApi(),
        count,
        viewer,
        gate: useViewerStatus(viewer),
        offline: useIsOffline(),
        told: useOfflineNotice(),
      }
    },
    { wrapper: App },
  )
  const now = () => app.result.current
  const ready = () => waitFor(() => expect(now().gate.state).toBe('ready'), { timeout: 4000 })
  return { ...app, now, ready, seen }
}

const refusing =
  (code: string, more = {}): ServerFunction =>
  () => {
    throw new Refusal({ code, ...more }, 'req_42')
  }

test('nothing is asked before the account is set up; then data updates by itself', async () => {
  let setUp!: () => void
  server.functions[ENSURE_VIEWER] = () => new Promise<void>((resolve) => (setUp = resolve))
  let count = 1
  server.functions[COUNT] = (_args, viewer) => (viewer?.userId === 'ada' ? count : -1)
  server.functions['people/people:markSeen'] = () => void (count = 0)

  const { now, ready } = openApp()
  const early = now().api.newPeopleCount()
  await waitFor(() => expect(setUp).toBeDefined())
  expect(now().gate.state).toBe('pending')
  expect(new Set(server.calls)).toEqual(new Set([ENSURE_VIEWER]))

  setUp()
  await ready()
  expect(await early).toBe(1)
  await waitFor(() => expect(now().count.data).toBe(1))

  await act(() => now().api.markPeopleSeen())
  await waitFor(() => expect(now().count.data).toBe(0))
})

test('a refusal arrives as the typed error, and a missing consent is remembered', async () => {
  const askAgain = jest.spyOn(consentMemory, 'requireFreshConsent').mockImplementation(() => {})
  server.functions['cards/cards:putMine'] = refusing('handle_taken', {
    message: 'That handle is taken.',
    details: [{ path: 'handle', reason: 'is already taken' }],
  })
  server.functions['followup/keepWarm:generate'] = refusing('consent_required')
  server.functions['recording/playback:url'] = refusing('consent_required')
  const { now, ready } = openApp()
  await ready()
  const failureOf = (call: Promise<unknown>) =>
    call.then(
      () => null,
      (error: OrvoApiError) => error,
    )

  const card = { handle: 'ada', displayName: 'Ada', isPublished: true }
  expect(await failureOf(now().api.putMyCard(card))).toMatchObject({
    code: 'conflict',
    problem: 'handle_taken',
    message: 'That handle is taken.',
    requestId: 'req_42',
    details: [{ path: 'handle', reason: 'is already taken' }],
  })
  expect(askAgain).not.toHaveBeenCalled()

  const refused = { code: 'forbidden', problem: 'consent_required' }
  expect(await failureOf(now().api.generateKeepWarm('p1'))).toMatchObject(refused)
  expect(await failureOf(now().api.getPlaybackUrl('m1'))).toMatchObject(refused)
  expect(askAgain.mock.calls).toEqual([[{ alert: false }], [{ alert: true }]])
})

test('another account finds nothing of the one before it', async () => {
  server.functions[COUNT] = (_args, viewer) => `of ${viewer?.userId}`
  server.functions['people/people:markSeen'] = () => new Promise(() => {})
  const { now, ready, rerender, seen } = openApp()
  await ready()
  await waitFor(() => expect(now().count.data).toBe('of ada'))
  const unanswered = now().api.markPeopleSeen()
  const oldViewer = now().viewer

  mockUser = 'bo'
  seen.length = 0
  rerender({})
  await expect(unanswered).rejects.toMatchObject({ problem: 'unauthenticated' })
  expect(oldViewer.current.state).toBe('closed')
  await waitFor(() => expect(now().count.data).toBe('of bo'))
  expect(new Set(seen)).toEqual(new Set([null, 'of bo']))
})

test('offline keeps what is on the screen, tells after a while, and ends by itself', async () => {
  const { now, ready } = openApp()
  await ready()
  await waitFor(() => expect(now().count.data).toBe(1))

  await act(() => address.stop())
  await waitFor(() => expect(now().offline).toBe(true))
  expect(now().count).toMatchObject({ status: 'success', data: 1 })
  expect(now().told).toBe(false)
  await waitFor(() => expect(now().told).toBe(true), { timeout: 3000 })

  server.functions[COUNT] = () => 2
  address = await listen(server, address.port)
  await waitFor(() => expect(now().count.data).toBe(2), { timeout: 15_000 })
  expect(now().offline).toBe(false)
  expect(now().told).toBe(false)
}, 25_000)

describe('the gate', () => {
  test('a failed account set-up is shown, and made again on request', async () => {
    server.functions[ENSURE_VIEWER] = refusing('internal_error')
    const { now, ready } = openApp()
    await waitFor(() => expect(now().gate).toMatchObject({ error: { requestId: 'req_42' } }))
    expect(now().count.status).toBe('error')
    expect(reports.mock.calls.map(([, code]) => code)).toContain('auth.ensure_viewer')

    server.functions[ENSURE_VIEWER] = () => ({})
    await act(() => now().count.reload())
    await ready()
  })

  test.each([
    ['has no token', async () => null, 'unauthorized'],
    ['fails', () => Promise.reject(new Error('down')), 'server'],
  ])('when the identity service %s, a retry gets a new token', async (_case, getToken, code) => {
    mockGetToken = getToken
    const { now, ready } = openApp()
    await waitFor(() => expect(now().gate).toMatchObject({ state: 'failed', error: { code } }))

    mockGetToken = async () => tokenFor('ada')
    await act(async () => now().viewer.retry())
    await ready()
  })

  test('tries a failing identity service four times by itself, an unreachable one for good', async () => {
    jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick'] })
    globalThis.WebSocket = socketTo(server)
    const gaveUp = jest.spyOn(reporting, 'captureMessage').mockImplementation(() => {})
    const failsWith = (failure: unknown) => {
      mockGetToken = jest.fn(() => Promise.reject(failure))
    }
    const triesWithin = async (seconds: number) => {
      jest.mocked(mockGetToken).mockClear()
      // Each try asks twice: for the token at hand and then for a fresh one.
      await act(async () => void (await jest.advanceTimersByTimeAsync(seconds * 1000)))
      return jest.mocked(mockGetToken).mock.calls.length / 2
    }

    failsWith(new Error('down'))
    const { now } = openApp()
    await triesWithin(1)
    expect(await triesWithin(225)).toBe(4)
    expect(await triesWithin(3600)).toBe(0)
    expect(gaveUp.mock.calls).toEqual([
      ['auth.token_retry_exhausted', { context: { attempts: 4 } }],
    ])

    failsWith({ code: 'clerk_offline' })
    await act(async () => now().viewer.retry())
    await triesWithin(1)
    expect(now()).toMatchObject({ gate: { state: 'pending' }, offline: false, told: false })
    expect(await triesWithin(465)).toBe(5)
    expect(await triesWithin(3000)).toBe(10)
    expect(now().told).toBe(true)

    mockGetToken = async () => tokenFor('ada')
    await act(async () => void (await jest.advanceTimersByTimeAsync(300_000)))
    expect(now()).toMatchObject({ gate: { state: 'ready' }, told: false })
    jest.useRealTimers()
  })

  test('a token that the backend refuses is reported', async () => {
    server.checkToken = () => {
      throw new Error('unknown issuer')
    }
    const { now } = openApp()
    await waitFor(
      () =>
        expect(now().gate).toMatchObject({
          error: { message: 'Convex did not accept the Clerk session token' },
        }),
      { timeout: 4000 },
    )
    expect(reports.mock.calls.map(([, code]) => code)).toContain('auth.token')
  })
})
