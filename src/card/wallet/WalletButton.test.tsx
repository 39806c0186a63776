import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ConvexError } from 'convex/values'
import { Platform } from 'react-native'

import { functionName } from '@/foundations/api/functionReferences'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { openLink } from '@/platform/links/links'
import { showAlert } from '@/platform/notices/alerts'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { WalletButton } from './WalletButton'

jest.mock('@/platform/notices/alerts', () => ({ showAlert: jest.fn() }))
jest.mock('@/platform/links/links', () => ({ openLink: jest.fn() }))

const platform = Platform.OS
const link = jest.fn()

beforeEach(() => {
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  Platform.OS = 'android'
})
afterEach(() => {
  Platform.OS = platform
})

/** A backend that makes passes, which the sample backend does not. */
async function openRow(offers: { appleWallet: boolean; googleWallet: boolean }) {
  const { api, convex } = sampleBackend()
  jest.spyOn(convex, 'watchQuery').mockReturnValue({
    onUpdate: () => () => {},
    localQueryResult: () => offers,
    journal: () => undefined,
  } as never)
  jest
    .spyOn(convex, 'action')
    .mockImplementation(((action: never, args: unknown) =>
      link(functionName(action), args)) as never)
  render(<WalletButton identityId="idn_kestu" />, {
    wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }),
  })
  await act(settled)
}

const add = () => fireEvent.press(screen.getByRole('button', { name: 'Add to Google Wallet' }))

test('a pass is asked for once and opened', async () => {
  await openRow({ appleWallet: false, googleWallet: true })
  let answer = (_link: unknown) => {}
  link.mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const row = screen.getByRole('button', { name: 'Add to Google Wallet' })
  const press = row.props.onClick
  await act(async () => {
    press({ persist() {}, stopPropagation() {} })
    press({ persist() {}, stopPropagation() {} })
  })
  expect(link.mock.calls).toEqual([
    ['cards/walletGoogle:createGoogleSaveLink', { identityId: 'idn_kestu' }],
  ])
  answer({ url: 'https://pay.example/save' })
  await act(settled)
  expect(openLink).toHaveBeenCalledWith('https://pay.example/save')
  expect(showAlert).not.toHaveBeenCalled()
})

test('no other wallet than the phone’s own is offered', async () => {
  await openRow({ appleWallet: true, googleWallet: false })
  expect(screen.queryByRole('button')).toBeNull()
})

const refusal = (code: string, errorName: string) => () =>
  Promise.reject(new ConvexError({ code, errorName, message: 'No.' }))

test.each([
  [
    'passes cannot be made',
    refusal('service_unavailable', 'GoogleWalletSigningError'),
    'Google Wallet is not available',
    'Orvo cannot make Google Wallet passes right now.',
  ],
  [
    'the backend is busy',
    refusal('service_unavailable', 'OverloadedError'),
    'Could not add to Google Wallet',
    'Orvo is busy right now. Please try again in a minute.',
  ],
  [
    'there is no card',
    refusal('not_found', 'NotFoundError'),
    'Set up your card first',
    'Orvo could not find your card, so there is no pass to add to Google Wallet.',
  ],
  [
    'there were many',
    refusal('rate_limited', 'RateLimitedError'),
    'Try again later',
    'You asked for many passes in the last hour. Wait a few minutes, then try again.',
  ],
  [
    'the link is no link',
    async () => ({ url: 'javascript:alert(1)' }),
    'Could not add to Google Wallet',
    'Orvo had a problem on its side. Please try again.',
  ],
])('when %s, the alert says what helps', async (_case, answer, title, message) => {
  await openRow({ appleWallet: false, googleWallet: true })
  link.mockImplementation(answer)
  add()
  await act(settled)
  expect(showAlert).toHaveBeenCalledWith({ title, message })
  expect(openLink).not.toHaveBeenCalled()
})
