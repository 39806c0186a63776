import { keyValueStore } from '@/platform/storage/keyValueStore'

import {
  clearPasswordReset,
  forgetPasswordResetInMemory,
  PASSWORD_RESET_TTL_MS,
  pendingPasswordReset,
  rememberPasswordReset,
  restorePasswordReset,
} from './passwordReset'

const STORE_KEY = 'orvo.macs.passwordReset'

afterEach(clearPasswordReset)

test('a reset survives a restart, for a day, without telling the account’s address', async () => {
  expect(await rememberPasswordReset(' Ada@Example.com ', 5)).toBe(true)
  const stored = (await keyValueStore.get(STORE_KEY)) ?? ''
  expect(JSON.parse(stored)).toEqual({ at: 5, account: expect.stringMatching(/^[\da-f]{64}$/) })

  forgetPasswordResetInMemory()
  expect(pendingPasswordReset(5)).toBeNull()
  await restorePasswordReset()
  expect(pendingPasswordReset(5 + PASSWORD_RESET_TTL_MS)).toEqual(JSON.parse(stored))
  expect(pendingPasswordReset(6 + PASSWORD_RESET_TTL_MS)).toBeNull()
  expect(await keyValueStore.get(STORE_KEY)).toBeNull()
})

test.each([
  ['not JSON', '{'],
  ['nothing', 'null'],
  ['an upper-case key', JSON.stringify({ at: 5, account: 'A'.repeat(64) })],
  ['a time in words', JSON.stringify({ at: '5', account: 'a'.repeat(64) })],
])('a stored text that holds %s is not accepted', async (_what, text) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  await keyValueStore.set(STORE_KEY, text)
  await restorePasswordReset()
  expect(pendingPasswordReset(5)).toBeNull()
})

test('neither a missing address nor a full device stops the sign-in', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  expect(await rememberPasswordReset(' ')).toBe(false)
  jest.spyOn(keyValueStore, 'set').mockRejectedValueOnce(new RangeError('ada@example.com'))
  expect(await rememberPasswordReset('ada@example.com')).toBe(true)
  expect(warn).toHaveBeenLastCalledWith(
    '[macs] could not keep the password reset across a restart: RangeError',
  )
})

test('a reset that is done with does not come back from a note that cannot be deleted', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  await rememberPasswordReset('ada@example.com', 5)
  jest.spyOn(keyValueStore, 'remove').mockRejectedValueOnce(new Error('busy'))
  await clearPasswordReset()
  await restorePasswordReset()
  expect(pendingPasswordReset(6)).toBeNull()
})
