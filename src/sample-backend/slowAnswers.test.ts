import { createMockClient, type MockClient, type MockClientOptions } from './createMockClient'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const client = (options: MockClientOptions) =>
  createMockClient({ latencyMs: 0, aiProcessingConsent: true, ...options })

test.each<[string, MockClientOptions, (api: MockClient) => Promise<unknown>, number]>([
  ['a note', { keepWarm: 'slow' }, (api) => api.generateKeepWarm('per_lena'), 4000],
  ['a playback link', { playback: 'slow' }, (api) => api.getPlaybackUrl('mtg_lena'), 2500],
  [
    'a Mac’s sign-in',
    { macSignIn: 'slow' },
    (api) => api.approveMacSignIn({ challenge: 'c', deviceName: 'Mac', platform: 'macos' }),
    3000,
  ],
  [
    'a retry that hangs',
    { transcriptionRetry: 'hang' },
    (api) => api.retryTranscription('mtg_failed'),
    Infinity,
  ],
])('%s keeps the user waiting', async (_what, options, ask, waitMs) => {
  const answered = jest.fn()
  void ask(client(options)).then(answered, answered)
  await jest.advanceTimersByTimeAsync(Math.min(waitMs, 600_000) - 1)
  expect(answered).not.toHaveBeenCalled()
  await jest.advanceTimersByTimeAsync(1)
  expect(answered).toHaveBeenCalledTimes(waitMs === Infinity ? 0 : 1)
})

test.each<[NonNullable<MockClientOptions['transcriptionRetry']>, object]>([
  ['ok', { status: 'queued' }],
  ['already_running', { status: 'refused', reason: 'already_running' }],
  ['audio_gone', { status: 'refused', reason: 'audio_gone' }],
  ['consent_missing', { status: 'refused', reason: 'consent_missing' }],
  ['not_allowed', { problem: 'account_deletion_pending' }],
  ['error', { problem: 'internal_error' }],
])('a transcription tried again under "%s" is answered with %j', async (scenario, answer) => {
  const { retryTranscription } = client({ transcriptionRetry: scenario })
  await expect(retryTranscription('mtg_failed').catch((error) => error)).resolves.toMatchObject(
    answer,
  )
})
