import type { TranscriptionRetryReply } from '@/foundations/api/meetingRecords'

import { awaitRetry, retryView, shouldRefreshAfter, type RetryOutcome } from './transcriptionRetry'

const AT = 1_000_000
const KEY = 'mtg:failed:1'
const reply = (result: TranscriptionRetryReply): RetryOutcome => ({ result })
const viewOf = (outcome: RetryOutcome, elapsedMs: number, key = KEY) =>
  retryView({ key: KEY, outcome, at: AT }, key, false, AT + elapsedMs)

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('work that was taken keeps the button busy until the meeting moves on, or for a while', () => {
  const queued = reply({ status: 'queued' })
  expect(viewOf(queued, 14_999)).toMatchObject({ busy: true, nextChangeAtMs: AT + 15_000 })
  expect(viewOf(queued, 15_000)).toMatchObject({ busy: false, nextChangeAtMs: null })
  expect(viewOf(queued, 0, 'mtg:transcribing:2').busy).toBe(false)
})

test('a rate limit counts down by itself and goes away', () => {
  const limited = reply({ status: 'rate_limited', retryAfterMs: 125_000 })
  const read: unknown[] = []
  let elapsedMs = 0
  for (;;) {
    const { message, nextChangeAtMs } = viewOf(limited, elapsedMs)
    read.push([elapsedMs, message?.match(/about .*(?=\.)/)?.[0] ?? message])
    if (nextChangeAtMs === null) break
    elapsedMs = nextChangeAtMs - AT
  }
  expect(read).toEqual([
    [0, 'about 3 minutes'],
    [5_000, 'about 2 minutes'],
    [65_000, 'about 1 minute'],
    [125_000, null],
  ])
})

test('the screen looks again only where it is behind the meeting', () => {
  const refused = (reason: string) =>
    reply({ status: 'refused', reason } as TranscriptionRetryReply)
  expect(shouldRefreshAfter(refused('already_running'))).toBe(true)
  expect(shouldRefreshAfter(refused('audio_gone'))).toBe(false)
  expect(viewOf(refused('because'), 0).message).toBe('Could not try again. Pull down to check.')
})

test('a silent backend is waited for only so long, and a late answer changes nothing', async () => {
  const late: RetryOutcome[] = []
  let answer = (_: TranscriptionRetryReply) => {}
  const ask = () =>
    awaitRetry(new Promise((resolve) => (answer = resolve)), 20_000, (it) => late.push(it))

  const first = ask()
  await jest.advanceTimersByTimeAsync(20_000)
  expect(await first.outcome).toEqual({ timedOut: true })
  answer({ status: 'queued' })
  await jest.advanceTimersByTimeAsync(0)

  const second = ask()
  const settled = jest.fn()
  void second.outcome.then(settled)
  second.cancel()
  answer({ status: 'queued' })
  await jest.advanceTimersByTimeAsync(20_000)
  expect(late).toEqual(Array(2).fill({ result: { status: 'queued' } }))
  expect(settled).not.toHaveBeenCalled()
})
