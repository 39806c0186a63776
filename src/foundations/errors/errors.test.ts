import { ConvexError, type Value } from 'convex/values'

import { apiErrorFromThrown, queryCauseFor } from './apiErrorFromThrown'
import { describeError, userMessageFor } from './errorTexts'
import { apiErrorFromProblem, LOGO_UPLOAD_COPY, OrvoApiError } from './orvoApiError'

const named = (name: string, message: string) => Object.assign(new Error(message), { name })
const refusal = (data: unknown) => new ConvexError(data as Value)

let warnings: string[]
beforeEach(() => {
  warnings = []
  jest.spyOn(console, 'warn').mockImplementation((text: string) => void warnings.push(text))
})
afterEach(() => jest.restoreAllMocks())

test('an error that is already converted stays the same object', () => {
  const error = new OrvoApiError('conflict')
  expect(apiErrorFromThrown(error)).toBe(error)
})

test.each([
  [named('AbortError', 'stopped'), 'network', 'No response: AbortError: stopped'],
  [
    new TypeError('Network request failed'),
    'network',
    'No response: TypeError: Network request failed',
  ],
  [
    new Error('Connection lost while action was in flight'),
    'network',
    'No response: Error: Connection lost while action was in flight',
  ],
  [new Error('Network request failed'), 'server', 'Call failed: Error: Network request failed'],
  ['nope', 'server', 'Call failed: NonErrorThrow: nope'],
])('%s counts as %s', (thrown, code, message) => {
  expect(apiErrorFromThrown(thrown)).toMatchObject({ code, message, problem: null, cause: thrown })
})

test('the request id comes out of the message, unless it is malformed', () => {
  const idIn = (id: string) =>
    apiErrorFromThrown(new Error(`[CONVEX M(a:b)] [Request ID: ${id}] Server Error`)).requestId
  expect([idIn('abc-123'), idIn('x'.repeat(65)), idIn('a b')]).toEqual(['abc-123', null, null])
})

test.each([
  [
    { code: 'handle_taken', message: 'That handle is taken.', errorName: 'DomainError' },
    ['conflict', 'handle_taken', 'DomainError: That handle is taken.'],
  ],
  [
    { code: 'not_found', message: ' Gone ', errorName: 'OrvoError' },
    ['not_found', 'not_found', 'Gone'],
  ],
  [{ code: 'conflict', message: 'x', errorName: '1st' }, ['conflict', 'conflict', 'x']],
  [{ code: 'brand_new' }, ['server', 'unknown', 'Refused: unknown (code brand_new)']],
  [{ code: 'Bad-Code' }, ['server', 'unknown', 'Refused: unknown']],
  // Names that every object has are no refusal codes.
  [{ code: 'constructor' }, ['server', 'unknown', 'Refused: unknown (code constructor)']],
  ['only a text', ['server', 'unknown', 'Refused: unknown']],
])('the refusal %j is read as %j', (data, expected) => {
  const { code, problem, message } = apiErrorFromThrown(refusal(data))
  expect([code, problem, message]).toEqual(expected)
})

test('an unreadable retry delay or field list is dropped with a warning, and the refusal is kept', () => {
  const read = (data: object) => apiErrorFromThrown(refusal(data))
  const fields = (count: number) =>
    Array.from({ length: count }, (_, at) => ({ path: `f${at}`, reason: 'bad' }))

  expect(read({ code: 'rate_limited', retryAfterMs: 1500 }).retryAfterMs).toBe(1500)
  expect(read({ code: 'conflict', retryAfterMs: 0 }).retryAfterMs).toBeNull()
  expect(read({ code: 'conflict', details: fields(25) }).details).toHaveLength(20)
  expect(warnings).toEqual([])

  for (const retryAfterMs of [0, -1, Infinity, '5', null]) {
    expect(read({ code: 'rate_limited', retryAfterMs }).retryAfterMs).toBeNull()
  }
  expect(warnings).toEqual(
    Array(5).fill('[api] a rate_limited refusal carried an unreadable retryAfterMs; ignored'),
  )

  warnings = []
  const details = [...fields(3), { path: 'x' }, null]
  expect(read({ code: 'conflict', details }).details).toEqual(fields(3))
  expect(read({ code: 'conflict', details: 'handle' }).details).toEqual([])
  expect(warnings).toEqual([
    '[api] a conflict refusal carried details the app could not read; kept 3',
    '[api] a conflict refusal carried details the app could not read; kept 0',
  ])
})

const defaultRule = 'Set another default identity before archiving this one.'
test.each([
  [new Error('secret detail'), 'Something went wrong. Please try again.'],
  [new OrvoApiError('validation', LOGO_UPLOAD_COPY.tooLarge), LOGO_UPLOAD_COPY.tooLarge],
  [
    apiErrorFromProblem('validation_failed', LOGO_UPLOAD_COPY.tooLarge),
    'Some details were not accepted. Check them and try again.',
  ],
  [apiErrorFromProblem('conflict', `DomainError: ${defaultRule}`), defaultRule],
  [
    apiErrorFromProblem('invalid_state', `DomainError: ${defaultRule}`),
    'This changed somewhere else. Reload and try again.',
  ],
  [apiErrorFromProblem('handle_taken'), 'That handle is taken. Try another one.'],
  [apiErrorFromProblem('consent_required'), 'You do not have access to this.'],
  [apiErrorFromProblem('unknown'), 'Orvo had a problem on its side. Please try again.'],
])('the user reads about %s: %s', (thrown, sentence) => {
  expect(userMessageFor(thrown)).toBe(sentence)
})

const circular: Record<string, unknown> = {}
circular.self = circular
test.each([
  [new OrvoApiError('server'), 'OrvoApiError: server [code=server]'],
  [
    apiErrorFromProblem('handle_taken', 'Taken', {
      requestId: 'a1b2',
      retryAfterMs: 90000,
      details: [
        { path: 'handle', reason: 'is taken' },
        { path: 'url', reason: 'too' },
      ],
    }),
    'OrvoApiError: Taken [code=conflict problem=handle_taken request=a1b2 fields=handle,url retryAfterMs=90000]',
  ],
  [named('', ''), 'Error: (no message)'],
  ['', 'NonErrorThrow: (empty string)'],
  [{ a: [1] }, 'NonErrorThrow: {"a":[1]}'],
  [undefined, 'NonErrorThrow: undefined'],
  [circular, 'NonErrorThrow: [object Object]'],
  [Object.assign(Object.create(null), circular), 'NonErrorThrow: [object Object]'],
])('the log line of case %#', (thrown, line) => {
  expect(describeError(thrown)).toBe(line)
})

test.each([
  [
    '[CONVEX Q(people/people:get)] [Request ID: ab-1] Server Error\nCalled by client',
    'convex_server_error',
  ],
  ['[CONVEX M(people/people:update)] Server Error', 'other'],
  ['Could not fetch a token in time', 'auth'],
  ['WebSocket closed with code 1006', 'transport'],
  ['Tokenfetching went odd', 'other'],
])('a failed query saying "%s" is reported as %s', (message, cause) => {
  expect(queryCauseFor(apiErrorFromThrown(new Error(message)))).toBe(cause)
  expect(queryCauseFor(apiErrorFromThrown(refusal({ code: 'conflict', message })))).toBe('other')
})
