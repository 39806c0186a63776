import type { ErrorEvent } from '@sentry/react-native'
import { ConvexError } from 'convex/values'

import { OrvoApiError } from '@/foundations/errors/orvoApiError'

import { createEventLimiter } from './eventLimiter'
import {
  beforeBreadcrumb,
  beforeSend,
  derivedTags,
  errorName,
  isExpectedError,
  safeCode,
  safeContext,
  safeTags,
} from './reportRules'

const ID = '0b9c1a52-7d3e-4f60-8a11-2c3d4e5f6a7b'
const clerkError = (code: string) =>
  Object.assign(new Error('refused'), { clerkError: true, status: 422, errors: [{ code }] })

test('tags and context take only short words of a closed vocabulary', () => {
  const fields = {
    op: 'upload.put',
    year: '2026',
    zip: '12345',
    key: 'abcdef1234',
    meeting: ID,
    mail: 'jane@example.com',
    sentence: 'two words',
    queryCause: 'the weather',
    '1st': 'no',
    ratio: NaN,
    empty: null,
    done: true,
    late: 'cut',
  }
  expect(safeTags(fields, 3)).toEqual({ op: 'upload.put', year: '2026', done: true })
  expect(safeContext(fields, 4)).toEqual({
    op: 'upload.put',
    year: '2026',
    empty: null,
    done: true,
  })
  expect(safeTags(['op'], 3)).toEqual({})
})

test('codes and names that break their rule are replaced', () => {
  expect(safeCode('a.b.c.d.e.f')).toBe('a.b.c.d.e.f')
  for (const code of ['a.b.c.d.e.f.g', 'Api.query', `a.${'b'.repeat(33)}`, '', undefined]) {
    expect(safeCode(code)).toBe('app.invalid_code')
  }
  expect(errorName('UploadError')).toBe('UploadError')
  expect(errorName('Jane’s error')).toBe('Error')
})

test('the causes of a failure tell their codes, the nearest first', () => {
  const refusal = new ConvexError({ code: 'handle_taken' })
  const cause = Object.assign(new TypeError('x'), { code: 'ECONN', status: 502, cause: refusal })
  const failure = new OrvoApiError('conflict', 'x', { problem: 'handle_taken', cause })
  expect(derivedTags(failure)).toEqual({
    apiCode: 'conflict',
    problem: 'handle_taken',
    causeName: 'TypeError',
    errorKind: 'ECONN',
    httpStatus: 502,
    convexCode: 'handle_taken',
  })
  expect(derivedTags(clerkError('form_code_incorrect'))).toEqual({
    clerkCode: 'form_code_incorrect',
    httpStatus: 422,
  })
  expect(derivedTags('a text')).toEqual({})
})

test.each([
  ['no network', new OrvoApiError('network'), true],
  ['a typing error', new OrvoApiError('validation'), true],
  ['a lost sign-in', new OrvoApiError('unauthorized'), false],
  ['a damaged upload', new OrvoApiError('validation', 'x', { problem: 'upload_mismatch' }), false],
  ['a cancelled call', Object.assign(new Error('x'), { name: 'AbortError' }), true],
  ['a wrong sign-in code', clerkError('form_code_incorrect'), true],
  ['a broken sign-in', clerkError('internal_clerk_error'), false],
  ['a text', 'AbortError', false],
])('%s is expected: %s', (_what, thrown, expected) => {
  expect(isExpectedError(thrown)).toBe(expected)
})

test('an event keeps its listed fields only', () => {
  const frame = (filename: string, name?: string) => ({ filename, function: name, lineno: 3 })
  const event = {
    type: undefined,
    event_id: 'e1',
    level: 'error',
    message: 'Jane called',
    user: { email: 'jane@example.com' },
    request: { url: 'https://x.example/?q=jane' },
    extra: { note: 'Jane' },
    server_name: 'Janes-iPhone',
    tags: { errorCode: 'api.query', name: 'Jane Doe' },
    contexts: { device: { name: 'Janes iPhone' }, orvo: { attempt: 1, note: 'Jane Doe' } },
    fingerprint: ['{{ default }}', 'Jane Doe'],
    breadcrumbs: [
      { category: 'console', level: 'warning', message: 'Jane', timestamp: 5 },
      { category: 'console', level: 'error', message: 'Jane' },
      { category: 'touch', message: 'Jane' },
    ],
    debug_meta: {
      images: [
        { type: 'sourcemap', debug_id: 'd1', code_file: '/home/jane doe/x.js' },
        { type: 'macho', debug_id: 'd2' },
      ],
    },
    exception: {
      values: [
        {
          type: 'TypeError',
          value: 'Jane is not a function',
          mechanism: { type: 'onerror', handled: false, data: { who: 'Jane' } },
          stacktrace: {
            frames: [
              frame('app:///main.jsbundle?user=jane', 'Object.send <anonymous>'),
              frame('https://jane@x.example/entry.js', 'send("Jane")'),
              frame('/private/jane/notes.txt'),
            ],
          },
        },
        { type: 'Error', value: 'api.query' },
      ],
    },
  } as unknown as ErrorEvent

  expect(JSON.parse(JSON.stringify(beforeSend(event)))).toEqual({
    event_id: 'e1',
    level: 'error',
    tags: { errorCode: 'api.query' },
    contexts: { orvo: { attempt: 1 } },
    breadcrumbs: [
      { category: 'console', level: 'warning', message: 'Console warning', timestamp: 5 },
    ],
    debug_meta: { images: [{ type: 'sourcemap', debug_id: 'd1', code_file: '[redacted]' }] },
    exception: {
      values: [
        {
          type: 'TypeError',
          value: '[redacted]',
          mechanism: { type: 'onerror', handled: false },
          stacktrace: {
            frames: [
              {
                filename: 'app:///main.jsbundle',
                function: 'Object.send <anonymous>',
                lineno: 3,
              },
              { lineno: 3 },
              { lineno: 3 },
            ],
          },
        },
        { type: 'Error', value: 'api.query' },
      ],
    },
  })
  expect(beforeBreadcrumb({ category: 'navigation', data: { to: '/people/jane' } })).toEqual({
    category: 'navigation',
    message: 'Navigation',
  })
})

describe('the limiter', () => {
  const event = (errorCode: string): ErrorEvent => ({ type: undefined, tags: { errorCode } })
  const MINUTE = 60_000

  test('holds back the sixth of a kind within a minute and tells of it later', () => {
    let time = 0
    const limiter = createEventLimiter({ now: () => time })
    const admitted = Array.from({ length: 7 }, () => limiter.admit(event('a')))
    expect(admitted.filter(Boolean)).toHaveLength(5)
    time = MINUTE
    expect(limiter.admit(event('a'))?.contexts).toEqual({ orvo: { suppressed: 2 } })
    expect(limiter.admit(event('a'))?.contexts).toBeUndefined()
  })

  test('admits thirty of one kind in a session, and thirty of all kinds in a minute', () => {
    let time = 0
    const slow = createEventLimiter({ now: () => (time += MINUTE) })
    const oneKind = Array.from({ length: 32 }, () => slow.admit(event('a')))
    expect(oneKind.filter(Boolean)).toHaveLength(30)

    const fast = createEventLimiter({ now: () => 0 })
    const allKinds = Array.from({ length: 32 }, (_, index) => fast.admit(event(`k${index}`)))
    expect(allKinds.filter(Boolean)).toHaveLength(30)
  })

  test('forgets the kind that came first when it remembers too many', () => {
    const limiter = createEventLimiter({ perKey: 1, maxKeys: 2, now: () => 0 })
    const codes = ['a', 'b', 'a', 'c', 'b', 'a']
    expect(codes.map((code) => Boolean(limiter.admit(event(code))))).toEqual([
      true,
      true,
      false,
      true,
      false,
      true,
    ])
  })
})
