import { act, render } from '@testing-library/react-native'

import { SessionContext, type SessionValue, useSession } from '@/foundations/account/session'
import { macShellBridge } from '@/platform/mac/macShell'

import { ask, askWithRetries } from './bridge'
import { MacShellSession } from './MacShellSession'
import { createFakeMacBridge, type MacShellScenario } from './sampleMacShell'
import { createShellMemory, shellMemory } from './shellMemory'
import {
  type MacSignInView,
  openSignedOut,
  signInFromMac,
  TICKET_SIGN_IN_TIMEOUT_MS,
} from './signInFlow'
import type { TicketSignIn } from './ticketSignIn'

const mockStored = new Map<string, string>()
jest.mock('@/platform/mac/macShell', () => ({ macShellBridge: jest.fn(), isMacShell: () => true }))
jest.mock('@/platform/storage/pageStorage', () => ({
  pageStorage: () => ({
    getItem: (key: string) => mockStored.get(key) ?? null,
    setItem: (key: string, value: string) => void mockStored.set(key, value),
    removeItem: (key: string) => void mockStored.delete(key),
    keys: () => [...mockStored.keys()],
  }),
}))

beforeEach(() => {
  jest.useFakeTimers()
  mockStored.clear()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

const MINUTE_MS = 60_000
const settle = (ms = MINUTE_MS) => act(() => jest.advanceTimersByTimeAsync(ms))

function answering(reply: unknown) {
  jest.mocked(macShellBridge).mockReturnValue({ postMessage: async () => reply })
}
function playMac(scenario: MacShellScenario) {
  const bridge = createFakeMacBridge(scenario)
  jest.mocked(macShellBridge).mockReturnValue(bridge)
  return bridge
}

test.each([
  ['status', { ok: 'true' }, { ok: false, reason: 'bad_reply' }],
  ['status', { ok: true, signedIn: 'true' }, { ok: false, reason: 'bad_reply' }],
  ['status', { ok: false, reason: 'busy' }, { ok: false, reason: 'other' }],
  ['status', { ok: false, reason: 'old_link' }, { ok: false, reason: 'old_link' }],
  [
    'status',
    { ok: true, signedIn: true, canOpenWebSession: true, accountId: 'a'.repeat(257) },
    { ok: true, signedIn: true, canOpenWebSession: true },
  ],
  ['ticket', { ok: true, ticket: 't', expiresIn: -1 }, { ok: false, reason: 'bad_reply' }],
  ['ticket', { ok: true, ticket: 't', expiresIn: 0 }, { ok: true, ticket: 't', expiresIn: 0 }],
  ['session', { ok: true, more: 1 }, { ok: true }],
] as const)('the Mac answers "%s" with %j', async (question, reply, understood) => {
  answering(reply)
  expect(await ask(question)).toEqual(understood)
})

test('a Mac that says nothing counts as no answer, and is asked four times at most', async () => {
  jest.mocked(macShellBridge).mockReturnValue({ postMessage: () => new Promise(() => {}) })
  let tries = 0
  const answer = askWithRetries(() => {
    tries += 1
    return ask('status')
  })
  await settle()
  expect(await answer).toEqual({ ok: false, reason: 'timeout' })
  expect(tries).toBe(4)
})

test('the window signs in by itself once for each way that it was signed out', async () => {
  const memory = createShellMemory()
  expect([memory.takeAutomaticAttempt(), memory.takeAutomaticAttempt()]).toEqual([true, false])
  memory.noteSignedIn('s1')
  expect(memory.signedOutCause()).toBe('session_ended')
  expect([memory.takeAutomaticAttempt(), memory.takeAutomaticAttempt()]).toEqual([true, false])

  memory.noteSignedIn('s2')
  memory.noteSignOutRequested('s2')
  expect(memory.takeAutomaticAttempt()).toBe(false)
  const reloaded = createShellMemory()
  expect(reloaded.signedOutCause()).toBe('signed_out_earlier')
  expect(reloaded.takeAutomaticAttempt()).toBe(false)
  memory.noteMacSignOut(true)
  expect(await memory.macSignOutConfirmed()).toBe(true)
  expect(createShellMemory().signedOutCause()).toBe('page_open')
})

function openWindow() {
  const signedOut = jest.fn(async () => {})
  const account = { sessionId: 'ticket-session', isSignedIn: true, signOut: signedOut }
  let inWindow: SessionValue | undefined
  function Reader() {
    inWindow = useSession()
    return null
  }
  render(
    <SessionContext.Provider value={account as unknown as SessionValue}>
      <MacShellSession>
        <Reader />
      </MacShellSession>
    </SessionContext.Provider>,
  )
  return { signedOut, signOut: () => inWindow!.signOut() }
}

test('a session from the Mac that it does not keep is ended after four tries', async () => {
  const mac = playMac('bind-fails')
  shellMemory.noteTicketSession('ticket-session')
  const { signedOut } = openWindow()
  await settle()
  expect(mac.received).toEqual(['session', 'session', 'session', 'session'])
  expect(signedOut).toHaveBeenCalledTimes(1)
  expect(shellMemory.signedOutCause()).toBe('bind_failed')
})

test('signing out here signs the Mac out too, and says so when it stays', async () => {
  playMac('signout-fails')
  const { signOut } = openWindow()
  await signOut()
  expect(shellMemory.signedOutCause()).toBe('signed_out_here')
  const followed = shellMemory.macSignOutConfirmed()
  await settle()
  expect(await followed).toBe(false)
})

test('a Mac that people have signed in with again is not signed out any more', async () => {
  const mac = playMac('signout-fails')
  const { signOut } = openWindow()
  await signOut()
  await settle(500)
  shellMemory.noteTicketSession('the next session')
  await settle()
  expect(mac.received.filter((question) => question === 'signed-out')).toHaveLength(1)
})

const complete = (): TicketSignIn & { discarded: jest.Mock } => {
  const discarded = jest.fn(async () => {})
  const signIn: TicketSignIn = async () => ({
    kind: 'complete',
    sessionId: 'new',
    activate: async () => true,
    discard: discarded,
  })
  return Object.assign(signIn, { discarded })
}

function flowWith(ticketSignIn: TicketSignIn) {
  const views: MacSignInView[] = []
  const show = (view: MacSignInView) => void views.push(view)
  return { views, flow: { ticketSignIn, show, current: () => views.at(-1)! } }
}

test.each([
  ['signed-in', { kind: 'signing-in' }],
  ['signed-out', { kind: 'sign-in' }],
  ['old-link', { kind: 'sign-in' }],
  ['unavailable', { kind: 'failed', reason: 'unavailable' }],
  ['limited', { kind: 'failed', reason: 'limited' }],
] as const)('a Mac that is "%s" leads to %j', async (scenario, last) => {
  playMac(scenario)
  const { views, flow } = flowWith(complete())
  void signInFromMac(flow)
  await settle(5000)
  expect(views.at(-1)).toEqual(last)
})

test('a sign-in that comes after the window gave up is signed out again', async () => {
  playMac('signed-in')
  const ticketSignIn = complete()
  const { views, flow } = flowWith(async (ticket) => {
    await new Promise((resolve) => setTimeout(resolve, TICKET_SIGN_IN_TIMEOUT_MS + 1))
    return ticketSignIn(ticket)
  })
  void signInFromMac(flow)
  await settle()
  expect(views.at(-1)).toEqual({ kind: 'failed', reason: 'sign_in' })
  expect(ticketSignIn.discarded).toHaveBeenCalledTimes(1)
})

test('after a failed binding the window waits for a press', async () => {
  const mac = playMac('signed-in')
  shellMemory.noteWindowEnding('bind_failed', 'new')
  const { views, flow } = flowWith(complete())
  await openSignedOut(flow)
  expect(views).toEqual([{ kind: 'failed', reason: 'bind' }])
  expect(mac.received).toEqual([])
})
