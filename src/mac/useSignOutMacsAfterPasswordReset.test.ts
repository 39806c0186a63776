import { act, renderHook } from '@testing-library/react-native'

import {
  clearPasswordReset,
  pendingPasswordReset,
  rememberPasswordReset,
} from '@/auth/passwordReset'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import {
  resetSignOutRetryDelayMs,
  useSignOutMacsAfterPasswordReset,
} from './useSignOutMacsAfterPasswordReset'

afterEach(clearPasswordReset)

async function signInAfterReset(resetFor: string) {
  const { api, convex } = sampleBackend({ macs: 'linked' })
  const linked = async () => (await api.listLinkedMacs()).devices.length
  expect(await linked()).toBeGreaterThan(0)
  await rememberPasswordReset(resetFor)
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  renderHook(useSignOutMacsAfterPasswordReset, { wrapper })
  await act(settled)
  return linked()
}

test('the Macs of the account are signed out once its password was reset', async () => {
  expect(await signInAfterReset(' Nadia@Example.com')).toBe(0)
  expect(pendingPasswordReset()).toBeNull()
})

test('another account’s Macs stay, and its reset goes on waiting', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  expect(await signInAfterReset('grace@example.com')).toBeGreaterThan(0)
  expect(pendingPasswordReset()).not.toBeNull()
  expect(warn).toHaveBeenCalledTimes(1)
})

test('failed tries come ever later, but at least every five minutes', () => {
  expect([0, 1, 2, 6, 7, 50].map(resetSignOutRetryDelayMs)).toEqual([
    5000, 5000, 10_000, 160_000, 300_000, 300_000,
  ])
})
