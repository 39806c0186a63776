import { paramsFromReturnedUrl, planCallback } from './callbackRules'

const phone = (length = 32) => `i.${'a'.repeat(length)}`
const web = `w.${'a'.repeat(32)}`
const here = { signedIn: true, platform: 'ios' } as const

test.each([
  ['a code', { state: phone(), code: 'c'.repeat(2048) }, 'finish'],
  ['a refusal', { state: phone(128), error: 'access_denied' }, 'finish'],
  ['a short state', { state: phone(31), code: 'c' }, 'invalid'],
  ['a long state', { state: phone(129), code: 'c' }, 'invalid'],
  ['a long code', { state: phone(), code: 'c'.repeat(2049) }, 'invalid'],
  ['a strange error beside a code', { state: phone(), code: 'c', error: 'Denied!' }, 'invalid'],
  ['neither code nor error', { state: phone() }, 'invalid'],
  ["a browser's sign-in", { state: web, code: 'c' }, 'invalid'],
])('%s comes back to the phone: %#', (_name, params, kind) => {
  expect(planCallback(params, here).kind).toBe(kind)
})

test('only the code goes on, and only for somebody signed in', () => {
  const params = paramsFromReturnedUrl(
    `orvo://oauth/callback?code=c&state=${phone()}&error=e#code=x`,
  )
  expect(planCallback(params, here)).toEqual({
    kind: 'finish',
    input: { state: phone(), code: 'c' },
  })
  expect(planCallback(params, { ...here, signedIn: false })).toEqual({ kind: 'signed_out' })
  expect(planCallback({ state: 'x' }, { ...here, signedIn: false })).toEqual({ kind: 'invalid' })
})

test("a phone's sign-in that ends in a browser is handed over to the app", () => {
  const plan = planCallback({ state: phone(), code: 'a b&c' }, { signedIn: false, platform: 'web' })
  expect(plan).toEqual({ kind: 'handoff', query: `state=${phone()}&code=a+b%26c` })
})
