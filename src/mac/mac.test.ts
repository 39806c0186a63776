import { minutesAgo } from './links/macTimes'
import { normalizeUserCode } from './links/userCode'
import { cleanLabel, parseSignInParams, signedInAddress } from './signIn/signInRequest'
import { whichToResume } from './useResumeMacSignIn'

test.each([
  ['mptw rxzl', 'MPTW-RXZL'],
  ['\tM-P-T-W-RXZL ', 'MPTW-RXZL'],
  ['MPTW-RXZ', null],
  ['MPTW-RXZLB', null],
  ['MPTW-RXZA', null],
  ['MPTW-RXZY', null],
  ['MPTW_RXZL', null],
])('a code typed as "%s"', (typed, code) => {
  expect(normalizeUserCode(typed)).toBe(code)
})

test.each([
  [-1, 'just now'],
  [59_999, 'just now'],
  [60_000, '1 minute ago'],
  [120_000, '2 minutes ago'],
])('%d ms later a request started %s', (age, words) => {
  const started = '2026-11-20T09:30:00.000Z'
  expect(minutesAgo(started, Date.parse(started) + age)).toBe(words)
})

const challenge = `${'a'.repeat(42)}A`
const state = 'abc~1.23'

test.each([
  ['as Orvo for Mac sends it', {}, true],
  ['a challenge with unused bits set', { challenge: `${'a'.repeat(42)}B` }, false],
  ['a padded challenge', { challenge: `${challenge}=` }, false],
  ['a repeated challenge', { challenge: [challenge, challenge] }, false],
  ['a short state', { state: 'abcdefg' }, false],
  ['a state with a percent sign', { state: 'abcdefgh%' }, false],
])('a sign-in link: %s', (_what, change, isAccepted) => {
  expect(parseSignInParams({ challenge, state, ...change }) !== null).toBe(isAccepted)
})

test("a Mac's name is shown as one plain line", () => {
  expect(
    parseSignInParams({ challenge, state, name: ['\u202eNadia’s\t\u200b Mac ', 'x'] }),
  ).toEqual({
    challenge,
    state,
    name: 'Nadia’s Mac',
    version: null,
  })
  expect(cleanLabel(`${'a'.repeat(39)}🙂b`, 40)).toBe('a'.repeat(39))
  expect(cleanLabel('\u200b\n', 40)).toBe('')
})

test('the way back to the Mac keeps its state as it was', () => {
  expect(signedInAddress('a+/=', state)).toMatch(/:\/\/signed-in\?code=a%2B%2F%3D&state=abc~1\.23$/)
})

test.each([
  [null, null, null],
  [1, null, 'sign-in'],
  [null, 1, 'link'],
  [1, 1, 'sign-in'],
  [1, 2, 'link'],
] as const)('kept at %p and %p, the way goes on with %p', (signInAt, linkAt, next) => {
  expect(whichToResume(signInAt, linkAt)).toBe(next)
})
