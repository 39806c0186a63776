import type * as Reporting from './reporting'

const mockExtra: { orvo: Record<string, string> } = { orvo: {} }
jest.mock('expo-constants', () => ({
  __esModule: true,
  default: { expoConfig: { version: '1.2.3', extra: mockExtra } },
}))
const mockUpdates: { channel: string | null } = { channel: null }
jest.mock('expo-updates', () => mockUpdates)

// The real client runs here; only the network beneath it is ours.
const sent = jest.fn(async (_url: string, _request: { body: string | Uint8Array }) => ({
  status: 200,
  headers: { get: () => null },
}))
const realFetch = global.fetch

type SentEvent = {
  level: string
  message?: string
  release: string
  environment: string
  tags: Record<string, unknown>
  contexts?: { orvo?: Record<string, unknown> }
  fingerprint: string[]
  exception?: { values: { type: string; value: string; stacktrace?: { frames: unknown[] } }[] }
}

// The client starts clean-up timers while it loads and never ends them.
const timers = jest.spyOn(global, 'setInterval')

async function startReporting(settings: Record<string, string>) {
  mockExtra.orvo = settings
  let reporting!: typeof Reporting
  let sentry!: typeof import('@sentry/react-native')
  /* eslint-disable @typescript-eslint/no-require-imports -- each case starts reporting anew */
  jest.isolateModules(() => {
    reporting = require('./reporting')
    sentry = require('@sentry/react-native')
  })
  /* eslint-enable @typescript-eslint/no-require-imports */
  const envelopes = async () => {
    await sentry.flush()
    return sent.mock.calls.map(([, { body }]) =>
      typeof body === 'string' ? body : new TextDecoder().decode(body),
    )
  }
  const events = async () =>
    (await envelopes()).map((envelope) => JSON.parse(envelope.split('\n')[2]!) as SentEvent)
  return { ...reporting, sentry, envelopes, events }
}

const ON = { sentryDsn: 'https://key@reports.example/1', sentryEnvironment: 'production' }

beforeEach(() => {
  sent.mockClear()
  mockUpdates.channel = null
  global.fetch = sent as unknown as typeof fetch
})
afterEach(() => {
  for (const { value } of timers.mock.results) clearInterval(value)
  global.fetch = realFetch
})

test('a failure leaves the phone without a word of what it said', async () => {
  const { captureException, sentry, envelopes, events } = await startReporting(ON)
  const secrets = ['jane@example.com', 'tok3nABCDEF', '+61 412 345 678']
  const cause = new TypeError(`no answer for ${secrets.join(' ')}`)
  const failure = new Error(`Could not write to ${secrets.join(' ')}`, { cause })

  captureException(failure, 'followup.send', {
    tags: { op: 'send', to: secrets[0], errorCode: 'mine' },
    context: { attempt: 2, note: `call ${secrets[2]}` },
  })
  // What the client catches by itself, without a code of ours, is held to the same rules.
  sentry.captureException(new Error(`Unseen ${secrets.join(' ')}`, { cause }))

  const [reported, caught] = await events()
  expect(reported).toMatchObject({
    release: '1.2.3',
    environment: 'production',
    tags: { op: 'send', causeName: 'TypeError', errorCode: 'followup.send', errorName: 'Error' },
    contexts: { orvo: { attempt: 2 } },
    fingerprint: ['{{ default }}', 'followup.send', 'Error', 'send'],
    exception: { values: [{ type: 'Error', value: 'followup.send' }] },
  })
  expect(reported!.exception!.values[0]!.stacktrace!.frames.length).toBeGreaterThan(0)
  expect(caught!.exception!.values.map(({ value }) => value)).toContain('[redacted]')
  const everything = (await envelopes()).join('\n')
  for (const secret of secrets) expect(everything).not.toContain(secret)
})

test('a message that looks like a place in the code leaves neither', async () => {
  const { captureException, sentry, envelopes } = await startReporting(ON)
  const said =
    'Notes:\n    at Somebody (Their Company)\n    at Jane (https://x.example/a.js:7:7)\nend'
  const failure = () => {
    const error = new Error(said)
    error.name = 'SyncError'
    return error
  }
  captureException(failure(), 'api.query')
  sentry.captureException(failure())

  const everything = (await envelopes()).join('\n')
  expect(everything.match(/"function":"failure"/g)).toHaveLength(2)
  for (const word of ['Somebody', 'Company', 'Jane']) expect(everything).not.toContain(word)
})

test('one failure is reported once, also when it is thrown on; a text has no such memory', async () => {
  const { captureException, sentry, events } = await startReporting(ON)
  const failure = new Error('once')
  captureException(failure, 'api.query')
  captureException(failure, 'api.mutation')
  sentry.captureException(failure)
  captureException('a text', 'Bad Code')
  captureException('a text', 'Bad Code')

  expect((await events()).map(({ tags }) => [tags.errorCode, tags.errorName])).toEqual([
    ['api.query', 'Error'],
    ['app.invalid_code', 'NonErrorThrown'],
    ['app.invalid_code', 'NonErrorThrown'],
  ])
})

test('a flood is cut and counted', async () => {
  const { captureMessage, events } = await startReporting(ON)
  for (let call = 0; call < 8; call += 1) captureMessage('sync.slow', { tags: { op: 'pull' } })
  captureMessage('sync.done', {}, 'info')

  const all = await events()
  expect(all.map(({ message, level }) => `${message} ${level}`)).toEqual([
    ...Array.from({ length: 5 }, () => 'sync.slow warning'),
    'sync.done info',
  ])
  expect(all[0]!.fingerprint).toEqual(['sync.slow', 'pull'])
})

test.each([
  ['preview', 'preview'],
  ['Preview', 'production'],
  ['production', 'production'],
])('a build on the update channel %s reports from %s', async (channel, environment) => {
  mockUpdates.channel = channel
  const { captureMessage, events } = await startReporting(ON)
  captureMessage('app.started')
  expect((await events())[0]!.environment).toBe(environment)
})

test('a build without an address for reports sends none and keeps its root view', async () => {
  const { captureException, captureMessage, wrapRoot, envelopes } = await startReporting({})
  const Root = () => null
  captureException(new Error('quiet'), 'api.query')
  captureMessage('app.started')
  expect(wrapRoot(Root)).toBe(Root)
  expect(await envelopes()).toEqual([])
})
