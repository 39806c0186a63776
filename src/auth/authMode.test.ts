import { isPlausiblePublishableKey, resolveAuthMode } from './authMode'

const keyFor = (host: string) => `pk_test_${Buffer.from(host, 'latin1').toString('base64')}`
const KEY = keyFor('clerk.orvo.test$')

test.each([
  ['a test key', KEY, true],
  ['a live key', KEY.replace('test', 'live'), true],
  ['unpadded', KEY.replace(/=+$/, ''), true],
  ['another kind of key', KEY.replace('pk_test', 'sk_test'), false],
  ['no closing sign', keyFor('clerk.orvo.test'), false],
  ['two closing signs', keyFor('clerk.orvo$test$'), false],
  ['no dot', keyFor('localhost$'), false],
  ['no host', keyFor('$'), false],
  ['not a host name', keyFor('clerk_1.orvo.test$'), false],
  ['too much padding', `${KEY.replace(/=+$/, '')}===`, false],
  ['text after it', `${KEY}x`, false],
  ['a length that no text encodes to', 'pk_test_abcde', false],
])('a publishable key with %s is taken: %s', (_what, key, plausible) => {
  expect(isPlausiblePublishableKey(key)).toBe(plausible)
})

const clerk = { kind: 'clerk', publishableKey: KEY }
const bypass = { kind: 'dev-bypass' }
const wrong = (reason: string, detail = /./) => ({
  kind: 'misconfigured',
  reason,
  detail: expect.stringMatching(detail),
})

test.each([
  [` ${KEY}\n`, false, undefined, clerk],
  [KEY, true, 'mock', clerk],
  ['pk_test_x', true, 'mock', wrong('invalid_publishable_key')],
  ['pk_test_x', false, 'live', wrong('invalid_publishable_key')],
  [undefined, false, 'mock', wrong('missing_publishable_key', /release build/)],
  [' ', true, undefined, bypass],
  ['', true, 'mock', bypass],
  [undefined, true, 'live', wrong('missing_publishable_key', /use PUBLIC_ORVO_API_MODE=mock/)],
  [undefined, true, 'test', wrong('invalid_api_mode', /got "test"/)],
])('key %j, development build %s, data %s', (publishableKey, isDev, apiMode, mode) => {
  expect(resolveAuthMode({ publishableKey, isDev, apiMode })).toEqual(mode)
})
