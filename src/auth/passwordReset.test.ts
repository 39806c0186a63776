import { keyValueStore } from '@/platform/keyValueStore'

import { keptPasswordReset, rememberPasswordReset } from './passwordReset'

test('a reset is kept for the account without telling its address', async () => {
  expect(await rememberPasswordReset(' Ada@Example.com ', 5)).toBe(true)
  const kept = JSON.parse((await keyValueStore.get('orvo.macs.passwordReset')) ?? '')
  expect(kept).toEqual({ at: 5, account: expect.stringMatching(/^[\da-f]{64}$/) })
  await rememberPasswordReset('ada@example.com', 6)
  expect(keptPasswordReset()).toEqual({ at: 6, account: kept.account })
})

test('neither a missing address nor a full device stops the sign-in', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  expect(await rememberPasswordReset(' ')).toBe(false)
  jest.spyOn(keyValueStore, 'set').mockRejectedValue(new RangeError('ada@example.com'))
  expect(await rememberPasswordReset('ada@example.com')).toBe(true)
  expect(warn).toHaveBeenLastCalledWith(
    '[macs] could not keep the password reset across a restart: RangeError',
  )
})
