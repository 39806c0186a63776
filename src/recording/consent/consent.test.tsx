import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import type { Me } from '@/foundations/api/accountRecords'
import { BackendContextProvider } from '@/foundations/api/backendContext'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import {
  forgetConsent,
  rememberConsent,
  requireFreshConsent,
} from '@/foundations/consent/consentMemory'
import { AI_DISCLOSURE_VERSION, disclosureToGrant } from '@/foundations/consent/disclosures'

import { ConsentGate } from './ConsentGate'
import { disclosureBlocks } from './disclosureBlocks'

let mockAccount: Me | null
const mockLeft = jest.fn()
jest.mock('expo-router', () => ({ useRouter: () => ({ dismissTo: mockLeft }) }))
jest.mock('@/foundations/queries/connection', () => ({ useIsOffline: () => false }))
jest.mock('@/platform/notices/alerts', () => ({ showAlert: () => {} }))
jest.mock('@/foundations/account/useMe', () => ({
  useMe: () => ({ status: mockAccount ? 'success' : 'loading', data: mockAccount, error: null }),
}))

const account = (allowed: boolean) =>
  ({ aiProcessing: { allowed, latestVersion: AI_DISCLOSURE_VERSION } }) as Me

function openGate(viewer: ViewerReadiness) {
  const granted: string[] = []
  const grantAiProcessingConsent = async (version: string) => {
    granted.push(version)
    return { grantedAt: '2026-11-20T02:00:00.000Z', version }
  }
  const api = { grantAiProcessingConsent } as unknown as OrvoApi
  const page = () => (
    <SessionContext.Provider value={{ userId: 'user_1' } as SessionValue}>
      <BackendContextProvider backend={{ api, viewer }}>
        <ConsentGate>
          <Text>The recorder</Text>
        </ConsentGate>
      </BackendContextProvider>
    </SessionContext.Provider>
  )
  render(page())
  return {
    granted,
    accountIs(next: Me | null) {
      mockAccount = next
      screen.rerender(page())
    },
  }
}
const isOpen = () => screen.queryByText('The recorder') !== null

beforeEach(() => {
  mockAccount = null
  forgetConsent()
})

test('a recording begun on the remembered consent goes on until there is a plain no', () => {
  rememberConsent('user_1')
  const viewer = new ViewerReadiness('pending')
  const { accountIs } = openGate(viewer)
  expect(isOpen()).toBe(true)
  // The backend takes the user in, but the account is still on its way.
  act(() => viewer.set({ state: 'ready' }))
  expect(isOpen()).toBe(true)
  accountIs(account(true))
  accountIs(null)
  expect(isOpen()).toBe(true)
  accountIs(account(false))
  expect(isOpen()).toBe(false)
})

test('nobody’s remembered consent opens the recorder for another, nor once the backend can tell', () => {
  jest.useFakeTimers()
  rememberConsent('user_2')
  openGate(new ViewerReadiness('pending'))
  expect(isOpen()).toBe(false)
  screen.unmount()

  rememberConsent('user_1')
  openGate(new ViewerReadiness('ready'))
  expect(isOpen()).toBe(false)
  expect(screen.queryByText('Still loading. Check your connection.')).toBeNull()
  act(() => void jest.advanceTimersByTime(8000))
  expect(screen.getByText('Still loading. Check your connection.')).toBeTruthy()
  jest.useRealTimers()
})

test('a refusal closes the recorder although the account still says yes; a new grant opens it', async () => {
  mockAccount = account(true)
  const { granted } = openGate(new ViewerReadiness('ready'))
  expect(isOpen()).toBe(true)
  act(() => requireFreshConsent({ alert: false }))
  expect(isOpen()).toBe(false)
  await act(async () => fireEvent.press(screen.getByText('Allow')))
  expect(granted).toEqual([AI_DISCLOSURE_VERSION])
  expect(isOpen()).toBe(true)
})

test('a disclosure stands under its headings only when every sentence has its place', () => {
  const headings = (version: string, text: string) =>
    disclosureBlocks({ version, text }).map(({ label }) => label)
  const current = disclosureToGrant(AI_DISCLOSURE_VERSION)
  const older = disclosureToGrant(undefined)
  expect(headings(older.version, older.text)).toEqual([
    'Your audio',
    'The transcript',
    'Your choice',
  ])
  expect(
    disclosureBlocks(current)
      .map(({ text }) => text)
      .join(' '),
  ).toBe(current.text)
  expect(headings(current.version, current.text)).toHaveLength(4)
  expect(headings(current.version, `${current.text} One more.`)).toEqual([null])
  expect(headings('2031-01-01', current.text)).toEqual([null])
})
