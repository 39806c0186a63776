/*
 * Checks the pure rules of a take as plain function calls, with no phone, timer or screen: the
 * phases in the reducer, the length limit, the silence wait and the level bars. The shared takes
 * below are made by running events through `recorderReducer`, so they are states it really
 * reaches. The silence test carries its state from one reading to the next, which makes the order
 * of its lines part of the test.
 */
import {
  limitNearCopy,
  limitNoticeFor,
  limitReachedRecap,
  LIMIT_REACHED_NOTIFICATION,
  MEETING_MAX_MS,
  reasonForNativeFinish,
  takeDurationSec,
} from './lengthLimit'
import { evaluateSilence, initialSilenceState, levelFromDbfs } from './metering'
import {
  deriveStatus,
  idleState,
  recorderReducer,
  type RecorderEvent,
  type RecorderState,
} from './recorderState'

const after = (state: RecorderState, ...events: RecorderEvent[]) =>
  events.reduce(recorderReducer, state)
const startedAt = '2026-11-20T02:00:00.000Z'
const recording = after(
  idleState,
  { type: 'permission_requested' },
  { type: 'permission_granted' },
  { type: 'started', startedAt },
  { type: 'tick', elapsedMs: 5000, level: 0.5 },
)
const interrupted = after(recording, { type: 'interrupted', reason: 'recorder_error' })
/**
 * The stop claims 10 ms although 5000 ms were already counted. The reducer keeps the larger
 * number, which the test on length relies on.
 */
const stopping = after(recording, { type: 'stop_requested', reason: 'user', elapsedMs: 10 })
const saved = { id: 'local' } as never

describe('a take', () => {
  test.each<[string, RecorderState, RecorderEvent]>([
    ['cannot begin without a permission', idleState, { type: 'started', startedAt }],
    ['is not saved before it has stopped', stopping, { type: 'saved', recording: saved }],
    ['does not go on after an error', interrupted, { type: 'resumed' }],
    ['keeps the graver reason', interrupted, { type: 'interrupted', reason: 'system' }],
    ['has no prompt to close', recording, { type: 'prompt_closed' }],
    ['is thrown away once', { phase: 'discarded' }, { type: 'discarded' }],
  ])('%s: nothing changes, and nobody is told', (_rule, state, event) => {
    // `toBe` compares identity: a copy with equal fields would fail here, since a new object
    // counts as a change to whoever watches the state.
    expect(recorderReducer(state, event)).toBe(state)
  })

  test('never gets shorter, and shows the latest levels only', () => {
    // With the 0.5 from `recording` this makes 29 levels, so the oldest has to drop out to leave
    // 28 ones. The last tick carries no level and must not add a bar.
    const ticks = Array.from({ length: 28 }, (): RecorderEvent => ({
      type: 'tick',
      elapsedMs: 100,
      level: 1,
    }))
    expect(after(recording, ...ticks, { type: 'tick', elapsedMs: 200 })).toMatchObject({
      elapsedMs: 5000,
      levels: Array(28).fill(1),
    })
    expect(stopping).toMatchObject({ elapsedMs: 5000 })
  })

  test('forgets a failed resume when something graver happens', () => {
    const paused = after(
      recording,
      { type: 'interrupted', reason: 'system' },
      { type: 'resume_failed', error: 'busy' },
    )
    expect(paused).toMatchObject({ resumeError: 'busy' })
    expect(after(paused, { type: 'interrupted', reason: 'media_reset' })).toMatchObject({
      reason: 'media_reset',
      resumeError: undefined,
    })
  })

  test('can be saved again after a failure, and then shows how the upload goes', () => {
    const state = after(
      stopping,
      { type: 'save_failed', error: 'full' },
      { type: 'save_retry' },
      { type: 'stopped' },
      { type: 'saved', recording: saved },
    )
    expect(deriveStatus(state, { status: 'idle' })).toEqual({
      phase: 'uploading',
      recording: saved,
      step: 'preparing',
      fraction: 0,
      stopReason: 'user',
    })
  })
})

// The 3 s are inclusive: with 3000 ms left the limit is the reason even for an interrupted
// meeting, with 3001 ms left the interruption is.
test.each([
  ['a meeting 3 s before its limit', MEETING_MAX_MS - 3000, 'meeting', true, 'max_duration'],
  ['an interrupted one before that', MEETING_MAX_MS - 3001, 'meeting', true, 'after_interruption'],
  ['any other meeting', 1000, 'meeting', false, 'user'],
  ['a debrief 3 s before its limit', 57_000, 'debrief', false, 'max_duration'],
] as const)('%s that ends by itself', (_name, lastKnownMs, kind, isInterrupted, reason) => {
  expect(reasonForNativeFinish(lastKnownMs, kind, isInterrupted)).toBe(reason)
})

test('a late stop makes no take longer than allowed', () => {
  expect(takeDurationSec(MEETING_MAX_MS + 400, 'meeting')).toBe(21_600)
  expect(takeDurationSec(61_000, 'debrief')).toBe(60)
  expect(takeDurationSec(1499, 'debrief')).toBe(1)
})

// Both thresholds belong to the shorter notice. The minutes in the title are rounded up, so 60,001
// ms left still reads as 2 minutes.
test.each([
  [600_001, undefined, null],
  [600_000, 'ten_minutes', 'About 10 minutes left'],
  [60_001, 'ten_minutes', 'About 2 minutes left'],
  [60_000, 'one_minute', 'Less than a minute left'],
] as const)('%i ms before the limit of a meeting', (leftMs, notice, title) => {
  const elapsedMs = MEETING_MAX_MS - leftMs
  expect(limitNoticeFor(elapsedMs, 'meeting')).toBe(notice)
  if (notice) expect(limitNearCopy(notice, elapsedMs).title).toBe(title)
  expect(limitNoticeFor(elapsedMs, 'debrief')).toBeUndefined()
})

test('the limit is told in words', () => {
  expect(LIMIT_REACHED_NOTIFICATION.body).toBe(
    'It reached Orvo’s 6-hour limit and was saved. Open Orvo to start a new recording.',
  )
  expect(limitReachedRecap(1800)).toBe(
    'This recording stopped at Orvo’s 30-minute limit, so anything said after that is not in it.',
  )
})

test('a gap in the readings is not taken for silence, and does not lead to a second prompt', () => {
  let state = initialSilenceState
  const hear = (atMs: number, dbfs: number | null = -50) => {
    const next = evaluateSilence(state, { atMs, dbfs })
    state = next.state
    return next.action
  }
  const hearUntil = (fromMs: number, untilMs: number) => {
    const actions = new Set<string>()
    // The set folds equal answers together, so a result of just 'none' proves that no reading in
    // the whole span led to anything else.
    for (let atMs = fromMs; atMs <= untilMs; atMs += 10_000) actions.add(hear(atMs))
    return [...actions]
  }
  expect(hearUntil(0, 170_000)).toEqual(['none'])
  expect(hear(180_000)).toBe('prompt')
  expect(hear(190_000, null)).toBe('none')
  expect(hear(170_000)).toBe('none')
  // After the gap the silence counts from 196,000 again: ten minutes later is 796,000, where the
  // stop comes. Three minutes later, at 376,000, no second prompt may appear because the first is
  // still open.
  expect(hearUntil(196_000, 790_000)).toEqual(['none'])
  expect(hear(796_000)).toBe('auto_stop')
  expect(hear(797_000, -45)).toBe('clear_prompt')
})

// The scale is linear from -70 to 0 dBFS, so -35 lies halfway. A missing reading draws an empty
// bar.
test.each([
  [undefined, 0],
  [-Infinity, 0],
  [-70, 0],
  [-35, 0.5],
  [0, 1],
])('a level of %p dBFS draws a bar of %p', (dbfs, level) => {
  expect(levelFromDbfs(dbfs)).toBe(level)
})
