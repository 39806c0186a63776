/*
 * Takes processing jobs through their life with a fixed clock and checks the records, refusals and
 * waiting times on the way. The steps return new records, so the shared queued job can begin
 * several scenarios. must unwraps a success or throws, while refusal gives the message of a
 * failure, or false for a success.
 */
import { nextRunAfter, ProcessingJob, type ProcessingJobRecord } from './jobs'
import type { Result } from './results'
import { addSeconds } from './time/localTimes'

const NOW = new Date('2025-03-15T10:00:00Z')
const context = { now: NOW, ids: { uuid: () => '0F0E0D0C-1A2B-4C3D-8E4F-5A6B7C8D9E0F' } }
const queued = ProcessingJob.enqueue(
  { userId: 'u', meetingId: 'm', jobType: 'recap', maxAttempts: 2 },
  context,
)

function must<Value>(result: Result<Value>): Value {
  if (!result.ok) throw result.error
  return result.value
}
const refusal = (result: Result<unknown>) => !result.ok && result.error.message
const start = (job: ProcessingJobRecord, at = NOW) => ProcessingJob.start(job, 'worker', at)
const broken = { retryable: true, errorName: ' \u0000 ', errorMessage: 'Timed\nout' }

test('a job that keeps failing waits once and is then over', () => {
  const first = must(start(queued))
  expect(first).toMatchObject({ status: 'running', attempts: 1, lockedBy: 'worker' })

  // After 1 attempt the plain wait is 30 seconds, and a jitter of 0.5 makes it 30 * 1.5 = 45.
  // Nothing readable is left of the error name, so 'Error' takes its place.
  const waiting = must(ProcessingJob.fail(first, { ...broken, jitter: 0.5 }, NOW))
  expect(waiting).toMatchObject({
    status: 'retrying',
    runAfter: addSeconds(NOW, 45),
    lockedAt: null,
    lockedBy: null,
    lastErrorName: 'Error',
    lastErrorMessage: 'Timed out',
  })
  // One millisecond early is refused; the start at exactly runAfter below is accepted.
  expect(refusal(start(waiting, new Date(waiting.runAfter.getTime() - 1)))).toBe(
    'Processing job is not due yet.',
  )

  const over = must(ProcessingJob.fail(must(start(waiting, waiting.runAfter)), broken, NOW))
  expect(over).toMatchObject({ status: 'failed', attempts: 2, runAfter: waiting.runAfter })
  // NOW also lies before runAfter, so this message shows that used attempts are checked before the
  // due time.
  expect(refusal(start(over))).toBe('Processing job has used all 2 attempts.')
  expect(queued).toMatchObject({ status: 'queued', attempts: 0 })
})

test('only a running job can run on, fail or be completed', () => {
  const running = must(start(queued))
  expect(refusal(start(running))).toBe('A running processing job cannot become running.')
  // The failure is retryable and 0 of 2 attempts are used, so the refused target is retrying and
  // not failed.
  expect(refusal(ProcessingJob.fail(queued, broken, NOW))).toBe(
    'A queued processing job cannot become retrying.',
  )
  expect(refusal(ProcessingJob.recordProviderJob(queued, 'x', NOW))).toBe(
    'Only a running job can record a provider job id.',
  )
  expect(must(ProcessingJob.complete(running, NOW))).toMatchObject({
    status: 'completed',
    completedAt: NOW,
    lockedBy: null,
  })
})

test("the outside service's id is trimmed and may not be blank", () => {
  const running = must(start(queued))
  expect(must(ProcessingJob.recordProviderJob(running, ' job-1 ', NOW)).providerJobId).toBe('job-1')
  expect(ProcessingJob.recordProviderJob(running, '  ', NOW)).toMatchObject({
    error: { details: [{ path: 'providerJobId', reason: 'must be 1 to 255 characters' }] },
  })
})

test('the wait doubles up to an hour', () => {
  const waits = [1, 2, 7, 8, 40].map(
    (attempts) => (nextRunAfter(attempts, NOW).getTime() - NOW.getTime()) / 1000,
  )
  // 30 * 2 ** 6 = 1920 still fits, while 30 * 2 ** 7 = 3840 is cut to 3600.
  expect(waits).toEqual([30, 60, 1920, 3600, 3600])
  // Jitter is added after the cap: 3600 * 1.5 = 5400.
  expect(nextRunAfter(8, NOW, { jitter: 0.5 })).toEqual(addSeconds(NOW, 5400))
  expect(() => nextRunAfter(0, NOW)).toThrow('nextRunAfter needs attempts ≥ 1.')
  expect(() => nextRunAfter(1, NOW, { jitter: 1 })).toThrow('jitter must be in [0, 1).')
  expect(() => ProcessingJob.enqueue({ ...queued, maxAttempts: 2.5 }, context)).toThrow(
    'maxAttempts must be a positive integer.',
  )
})
