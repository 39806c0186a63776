import { env } from '@/foundations/settings/env'
import { pageParameter } from '@/platform/links/pageAddress'
import { showSampleMacShell } from '@/platform/mac/macShell'
import type { MacShellBridge } from '@/platform/mac/macShell.types'
import { mockMacSession } from '@/platform/mac/mockMacSession'

import { MAC_SHELL_BRIDGE_VERSION } from './bridge'
import type { TicketSignIn } from './ticketSignIn'

export const MAC_SHELL_SCENARIOS = [
  'signed-in',
  'signed-out',
  'old-link',
  'unavailable',
  'limited',
  'bad-ticket',
  'mismatch',
  'bind-fails',
  'signout-fails',
] as const
export type MacShellScenario = (typeof MAC_SHELL_SCENARIOS)[number]

export const MOCK_BAD_TICKET = 'stub_voucher_denied'
/** The account of the sample data. */
export const MOCK_ACCOUNT_ID = 'user_mock'
export const MOCK_OTHER_ACCOUNT_ID = 'user_mock_other'

const QUICK_MS = 50
const BROWSER_SIGN_IN_MS = 1500

export class MockTicketError extends Error {
  override name = 'MockTicketError'
}

/**
 * Plays the Mac companion when the page's address asks for it. Only on sample data: in a live build an
 * address could otherwise pose as somebody's Mac.
 */
export function installMockMacShellFromUrl(): MacShellScenario | null {
  const asked = pageParameter('macShell')
  const scenario = MAC_SHELL_SCENARIOS.find((one) => one === asked)
  if (!scenario || env.apiMode !== 'mock' || !__DEV__) return null
  const bridge = createFakeMacBridge(scenario, { onBrowserSignIn: () => {} })
  showSampleMacShell({ bridge, scenario })
  return scenario
}

type FakeBridgeOptions = { delayMs?: number; onBrowserSignIn?: () => void }

export function createFakeMacBridge(
  scenario: MacShellScenario,
  { delayMs = 400, onBrowserSignIn }: FakeBridgeOptions = {},
): MacShellBridge & { received: string[] } {
  const received: string[] = []
  let signedIn = scenario !== 'signed-out'
  let canOpenWebSession = signedIn && scenario !== 'old-link'
  let tickets = 0

  const after = <Answer>(ms: number, answer: () => Answer): Promise<Answer> =>
    new Promise((resolve) => setTimeout(() => resolve(answer()), ms))
  const quickly = <Answer>(answer: () => Answer) => after(Math.min(delayMs, QUICK_MS), answer)

  function ticket() {
    if (scenario === 'unavailable' || scenario === 'limited') return refusal(scenario)
    if (!signedIn) return refusal('not_signed_in')
    if (!canOpenWebSession) return refusal('old_link')
    tickets += 1
    const text = scenario === 'bad-ticket' ? MOCK_BAD_TICKET : `mock_mac_ticket_${tickets}`
    return { ok: true, ticket: text, expiresIn: 60 }
  }

  function status() {
    const accountId = scenario === 'mismatch' ? MOCK_OTHER_ACCOUNT_ID : MOCK_ACCOUNT_ID
    return { ok: true, signedIn, canOpenWebSession, ...(signedIn && { accountId }) }
  }

  function startSignIn() {
    if (onBrowserSignIn) {
      setTimeout(
        () => {
          signedIn = true
          canOpenWebSession = true
          onBrowserSignIn()
        },
        Math.max(delayMs, BROWSER_SIGN_IN_MS),
      )
    }
    return { ok: true }
  }

  function signOut() {
    if (scenario === 'signout-fails') return refusal('unavailable')
    signedIn = false
    canOpenWebSession = false
    return { ok: true }
  }

  function keepSession(sessionId: unknown) {
    if (scenario === 'bind-fails') return refusal('unavailable')
    return typeof sessionId === 'string' && sessionId ? { ok: true } : refusal('refused')
  }

  return {
    received,
    async postMessage(message) {
      const { v, type, sessionId } = (message ?? {}) as Record<string, unknown>
      received.push(typeof type === 'string' ? type : '?')
      if (v !== MAC_SHELL_BRIDGE_VERSION) return refusal('unsupported')
      switch (type) {
        case 'status':
          return quickly(status)
        case 'ticket':
          return after(delayMs, ticket)
        case 'session':
          return quickly(() => keepSession(sessionId))
        case 'start-sign-in':
          return quickly(startSignIn)
        case 'signed-out':
          return quickly(signOut)
        default:
          return refusal('unsupported')
      }
    },
  }
}

const refusal = (reason: string) => ({ ok: false, reason })

/** Stands in for the identity service where nobody needs to sign in. */
export const devTicketSignIn: TicketSignIn = async (ticket) => {
  if (ticket === MOCK_BAD_TICKET)
    throw new MockTicketError('the fake ticket was refused (scenario "bad-ticket")')
  const sessionId = mockMacSession.nextSessionId()
  return {
    kind: 'complete',
    sessionId,
    async activate() {
      mockMacSession.signIn(sessionId)
      return true
    },
    discard: async () => {},
  }
}
