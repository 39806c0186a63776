import { ConvexTokenState, fetchConvexToken, tokenRetryDelay, type TokenGetter } from './tokenState'

test('a change of outcome is told once, and again after a fresh token was asked for', () => {
  const state = new ConvexTokenState()
  const heard: string[] = []
  const leave = state.subscribe(() => {
    heard.push('leaver')
    leave()
  })
  state.subscribe(() => heard.push(`${state.getOutcome()} ${state.getInFlight()}`))

  state.report('token')
  state.report('token')
  state.refetch()
  state.refetch()
  state.report('token')
  expect(heard).toEqual(['leaver', 'token false', 'token true', 'token true', 'token false'])
  expect(state.getNonce()).toBe(2)
})

test('retries come ever later, up to five minutes', () => {
  expect([0, 1, 4, 5, 40].map(tokenRetryDelay)).toEqual([15000, 30000, 240000, 300000, 300000])
})

test.each<[string, TokenGetter, string | null, string, number]>([
  ['a token', async () => 'jwt', 'jwt', 'token', 0],
  ['no token', async () => null, null, 'no_session', 0],
  ['no way out', () => Promise.reject({ code: 'clerk_offline' }), null, 'offline', 0],
  ['a fault', () => Promise.reject(new Error('odd')), null, 'failed', 1],
])('%s from the identity service', async (_case, getToken, token, outcome, warnings) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const state = new ConvexTokenState()
  expect(await fetchConvexToken(getToken, undefined, false, state)).toBe(token)
  expect(state.getOutcome()).toBe(outcome)
  expect(warn).toHaveBeenCalledTimes(warnings)
  warn.mockRestore()
})

test('a session made for the backend needs no token template', async () => {
  const asked: unknown[] = []
  const getToken: TokenGetter = async (options) => {
    asked.push(options)
    return 'jwt'
  }
  await fetchConvexToken(getToken, 'convex', true, new ConvexTokenState())
  await fetchConvexToken(getToken, 'elsewhere', false, new ConvexTokenState())
  expect(asked).toEqual([{ skipCache: true }, { template: 'convex', skipCache: false }])
})
