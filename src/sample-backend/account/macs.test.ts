/*
 * Tests the linked Macs, the codes that link them and the browser sign-in. `createMacs` builds a
 * separate set for each test, with a clock that moves only when the test moves it. `refusalOf` is
 * used where a call is expected to throw.
 */
import { problem } from '../frame'
import { refusalOf } from '../testing/refusalOf'
import { NOON } from '../testing/sampleWorld'
import {
  createMockMacs,
  createMockMacSignIn,
  MOCK_PENDING_CODE,
  type MockMacsScenario,
  type MockMacSignInScenario,
} from './macs'

function createMacs(scenario: MockMacsScenario) {
  // An object, so that the `now` closure sees later changes to the time.
  const clock = { now: NOON }
  const macs = createMockMacs({ now: () => clock.now, changed: () => {}, problem }, scenario)
  return { clock, macs, names: () => macs.list().devices.map(({ name }) => name) }
}

// Under "signed_in" the two Macs are one sample and the one that just signed in.
test.each<[MockMacsScenario, number, number]>([
  ['none', 0, 0],
  ['linked', 2, 0],
  ['limit', 10, 0],
  ['signed_in', 2, 1],
])('under "%s" %i Macs are linked and %i just signed in', (scenario, linked, signedIn) => {
  const { macs } = createMacs(scenario)
  const { devices } = macs.list()
  // Counting distinct ids also catches two Macs that share one.
  expect(new Set(devices.map(({ id }) => id)).size).toBe(linked)
  const { notices } = macs.signInNotices()
  expect(notices).toHaveLength(signedIn)

  // Dismissing a notice must not unlink its Mac, which is why `unlinkAll` still counts them all.
  for (const { deviceId } of notices) macs.dismissSignInNotice(deviceId)
  expect(macs.signInNotices().notices).toEqual([])
  expect(macs.unlinkAll()).toBe(linked)
  expect(macs.list().devices).toEqual([])
})

// Case, spaces and the hyphen do not matter. The refused codes are one letter short, hold a vowel,
// or hold a digit.
test.each([
  ['MPTW-RXZL', 'found'],
  ['mptw rxzl', 'found'],
  ['mptwrxzl', 'found'],
  ['MPTW-RXZ', 'not_found'],
  ['MPTW-RXZA', 'not_found'],
  ['MPTW-RXZ1', 'not_found'],
])('the code typed as "%s" is %s', (typed, status) => {
  expect(createMacs('none').macs.inspect(typed).status).toBe(status)
})

test('an approved Mac is linked first in the list, until the approval is taken back', () => {
  const { macs, names } = createMacs('linked')
  expect(macs.decide(MOCK_PENDING_CODE, 'approved').status).toBe('approved')
  expect(names()).toEqual(['Nadia’s MacBook Pro', 'Studio Mac', 'MacBook Air'])
  // A decided code is no longer pending, so a second approval finds nothing. Denial also looks for
  // an approved request, and after that the code is spent.
  expect(macs.decide(MOCK_PENDING_CODE, 'approved').status).toBe('not_found')
  expect(macs.decide(MOCK_PENDING_CODE, 'denied').status).toBe('denied')
  expect(names()).toEqual(['Studio Mac', 'MacBook Air'])
  expect(macs.decide(MOCK_PENDING_CODE, 'denied').status).toBe('not_found')
})

test('a code is good for nine minutes', () => {
  const { macs, clock } = createMacs('none')
  // Lands exactly on the expiry instant, which already counts as too late.
  clock.now += 9 * 60_000
  expect(macs.inspect(MOCK_PENDING_CODE).status).toBe('not_found')
  expect(macs.decide(MOCK_PENDING_CODE, 'approved').status).toBe('not_found')
})

test('at the limit another Mac is linked only after one was unlinked', () => {
  const { macs, names } = createMacs('limit')
  // The unusable code shows that the limit is checked before the code is looked up.
  expect(refusalOf(() => macs.decide('not a code', 'approved'))).toMatchObject({
    problem: 'invalid_state',
    message: 'You have 10 Macs linked. Unlink one in Settings first.',
  })
  macs.unlink(macs.list().devices[0]!.id)
  expect(macs.decide(MOCK_PENDING_CODE, 'approved').status).toBe('approved')
  expect(names()).toHaveLength(10)
  expect(refusalOf(() => macs.unlink('unknown')).problem).toBe('not_found')
})

// "limit" refuses with no Macs linked, and "ok" refuses once the count alone reaches ten.
test.each<[MockMacSignInScenario, number, object]>([
  ['limit', 0, { problem: 'invalid_state' }],
  ['ok', 10, { problem: 'invalid_state' }],
  ['rate_limited', 0, { problem: 'rate_limited' }],
  ['deleting', 0, { problem: 'account_deletion_pending' }],
  ['offline', 0, { code: 'network', problem: null }],
])('signing in under "%s" with %i Macs linked fails with %j', async (scenario, linked, error) => {
  const { approve } = createMockMacSignIn({ problem }, scenario, () => linked)
  await expect(approve()).rejects.toMatchObject(error)
})

test('a slow sign-in still ends in a code', async () => {
  jest.useFakeTimers()
  // Not awaited yet: the sign-in waits on a fake timer, which moves only with the next line. Nine
  // Macs is the highest count that still passes.
  const answer = createMockMacSignIn({ problem }, 'slow', () => 9).approve()
  await jest.advanceTimersByTimeAsync(3000)
  // The lookahead fixes the whole length: 12 characters of prefix and 39 of letters make 51.
  expect(await answer).toEqual({
    code: expect.stringMatching(/^(?=.{51}$)[a-z_]+_[A-Z]+$/),
    expiresIn: 120,
  })
  jest.useRealTimers()
})
