/*
 * Moves a processing job through its states without storing anything: the steps take a record and
 * return a changed copy. A job is enqueued, started once it is due, and then completed or failed;
 * a retryable failure with attempts left leads to retrying, from where it can be started again.
 * Refused steps come back as a failed Result, while impossible numbers throw an InvariantError.
 * Changes of status pass through one transition table, and nextRunAfter decides how long a retry
 * waits.
 */
import {
  nextId,
  type DomainContext,
  type MeetingId,
  type ProcessingJobId,
  type UserId,
} from './identifiers'
import { DOMAIN_BOUNDS } from './limits'
import { DomainError, err, failField, InvariantError, mapResult, ok, type Result } from './results'
import { addSeconds } from './time/localTimes'
import { isPositiveInteger } from './values/numbers'
import { cleanText } from './values/text'

export const PROCESSING_JOB_TYPES = ['transcription', 'recap', 'followup', 'facts'] as const
export const PROCESSING_JOB_STATUSES = [
  'queued',
  'running',
  'completed',
  'failed',
  'retrying',
] as const
export type ProcessingJobType = (typeof PROCESSING_JOB_TYPES)[number]
export type ProcessingJobStatus = (typeof PROCESSING_JOB_STATUSES)[number]

/**
 * Completed and failed lead nowhere, so such a job cannot run again. Object.freeze is shallow,
 * which is why the lists are frozen one by one as well as the table.
 */
const transitions: Record<ProcessingJobStatus, readonly ProcessingJobStatus[]> = {
  queued: Object.freeze(['running'] as const),
  running: Object.freeze(['completed', 'retrying', 'failed'] as const),
  retrying: Object.freeze(['running'] as const),
  completed: Object.freeze([]),
  failed: Object.freeze([]),
}
export const PROCESSING_JOB_TRANSITIONS = Object.freeze(transitions)

/** One piece of work on a meeting, with a limited number of runs. */
export type ProcessingJobRecord = {
  readonly id: ProcessingJobId
  readonly userId: UserId
  readonly meetingId: MeetingId
  readonly jobType: ProcessingJobType
  readonly status: ProcessingJobStatus
  readonly attempts: number
  readonly maxAttempts: number
  readonly runAfter: Date
  readonly lockedAt: Date | null
  readonly lockedBy: string | null
  readonly providerJobId: string | null
  readonly lastErrorName: string | null
  readonly lastErrorMessage: string | null
  readonly completedAt: Date | null
  readonly createdAt: Date
  readonly updatedAt: Date
}

export type NewProcessingJob = Pick<ProcessingJobRecord, 'userId' | 'meetingId' | 'jobType'> &
  Partial<Pick<ProcessingJobRecord, 'maxAttempts' | 'runAfter'>>

export type JobFailure = {
  retryable: boolean
  errorName: string
  errorMessage: string
  jitter?: number
}

export type BackoffOptions = { baseSeconds?: number; capSeconds?: number; jitter?: number }

const ERROR_NAME_MAX = 100
const ERROR_MESSAGE_MAX = 1000
/**
 * Keeps the power finite. 2 ** 1024 is Infinity, and Infinity times a base of 0 seconds would be
 * NaN, which Math.min does not cut to the cap.
 */
const HIGHEST_EXPONENT = 30

const refuse = (message: string) => err(DomainError.invalidState(message))

/**
 * Copies the job with the new status alone. Callers add the other fields through mapResult, which
 * a refused step skips.
 */
const become = (
  job: ProcessingJobRecord,
  status: ProcessingJobStatus,
): Result<ProcessingJobRecord> =>
  PROCESSING_JOB_TRANSITIONS[job.status].includes(status)
    ? ok({ ...job, status })
    : refuse(`A ${job.status} processing job cannot become ${status}.`)

/**
 * Cleans before cutting, so removed characters do not use up the limit. The fallback makes sure
 * that a failed run leaves some text in both error fields.
 */
const errorText = (text: string, max: number) => cleanText(text, true).slice(0, max) || 'Error'

export const ProcessingJob = {
  enqueue(job: NewProcessingJob, context: DomainContext): ProcessingJobRecord {
    const { maxAttempts = DOMAIN_BOUNDS.jobMaxAttemptsDefault, runAfter = context.now } = job
    if (!isPositiveInteger(maxAttempts))
      throw new InvariantError('maxAttempts must be a positive integer.')
    // Fields are picked one by one, so a wider object passed in cannot bring along its own status,
    // attempts or lock.
    return {
      id: nextId(context.ids, 'ProcessingJobId'),
      userId: job.userId,
      meetingId: job.meetingId,
      jobType: job.jobType,
      status: 'queued',
      attempts: 0,
      maxAttempts,
      runAfter,
      lockedAt: null,
      lockedBy: null,
      providerJobId: null,
      lastErrorName: null,
      lastErrorMessage: null,
      completedAt: null,
      createdAt: context.now,
      updatedAt: context.now,
    }
  },

  // The moment runAfter itself counts as due, the same limit that start uses.
  isDue: (job: ProcessingJobRecord, at: Date): boolean =>
    (job.status === 'queued' || job.status === 'retrying') && job.runAfter <= at,

  start(job: ProcessingJobRecord, workerId: string, at: Date): Result<ProcessingJobRecord> {
    // Comes before the transition check, so a job that failed on its last run reports its used
    // attempts and not its status.
    if (job.attempts >= job.maxAttempts)
      return refuse(`Processing job has used all ${job.maxAttempts} attempts.`)
    if (job.runAfter > at) return refuse('Processing job is not due yet.')
    // The attempt is counted at the start, so a run that never reports back has still used one. A
    // long worker id is cut, so lockedBy has to be compared with the cut form.
    return mapResult(become(job, 'running'), (running) => ({
      ...running,
      attempts: job.attempts + 1,
      lockedAt: at,
      lockedBy: workerId.slice(0, DOMAIN_BOUNDS.opaqueIdMax),
      updatedAt: at,
    }))
  },

  /** Remembers what the outside service that does the work calls this job. */
  recordProviderJob(
    job: ProcessingJobRecord,
    rawProviderJobId: string,
    at: Date,
  ): Result<ProcessingJobRecord> {
    if (job.status !== 'running') return refuse('Only a running job can record a provider job id.')
    const providerJobId = rawProviderJobId.trim()
    // Measured after trimming. A longer id is refused and not cut, since a cut id would no longer
    // name the outside job.
    if (providerJobId === '' || providerJobId.length > DOMAIN_BOUNDS.opaqueIdMax)
      return failField('providerJobId', `must be 1 to ${DOMAIN_BOUNDS.opaqueIdMax} characters`)
    return ok({ ...job, providerJobId, updatedAt: at })
  },

  complete: (job: ProcessingJobRecord, at: Date): Result<ProcessingJobRecord> =>
    mapResult(become(job, 'completed'), (completed) => ({
      ...completed,
      lockedAt: null,
      lockedBy: null,
      completedAt: at,
      updatedAt: at,
    })),

  /** Ends a run that went wrong: the job waits for its next run, or is over. */
  fail(job: ProcessingJobRecord, failure: JobFailure, at: Date): Result<ProcessingJobRecord> {
    // The current run is already counted by start: with maxAttempts 2 the first failure retries (1
    // < 2) and the second ends the job (2 < 2 is false).
    const willRetry = failure.retryable && job.attempts < job.maxAttempts
    // The next run is worked out only once the transition is allowed. For a queued job with 0
    // attempts nextRunAfter would throw where a refusal is wanted.
    return mapResult(become(job, willRetry ? 'retrying' : 'failed'), (ended) => ({
      ...ended,
      runAfter: willRetry
        ? nextRunAfter(job.attempts, at, { jitter: failure.jitter })
        : job.runAfter,
      lockedAt: null,
      lockedBy: null,
      lastErrorName: errorText(failure.errorName, ERROR_NAME_MAX),
      lastErrorMessage: errorText(failure.errorMessage, ERROR_MESSAGE_MAX),
      updatedAt: at,
    }))
  },
}

/** When a job may run again: the wait doubles with each attempt, up to a cap. */
export function nextRunAfter(
  attempts: number,
  at: Date,
  {
    baseSeconds = DOMAIN_BOUNDS.jobBackoffBaseSeconds,
    capSeconds = DOMAIN_BOUNDS.jobBackoffCapSeconds,
    jitter = 0,
  }: BackoffOptions = {},
): Date {
  if (!isPositiveInteger(attempts)) throw new InvariantError('nextRunAfter needs attempts ≥ 1.')
  // Written as a negated range so that NaN is refused too.
  if (!(jitter >= 0 && jitter < 1)) throw new InvariantError('jitter must be in [0, 1).')
  // With a base of 30 and a cap of 3600, attempt 1 waits 30 seconds, attempt 3 waits 30 * 2 ** 2 =
  // 120, and attempt 8 is cut from 3840 to 3600.
  const delay = Math.min(capSeconds, baseSeconds * 2 ** Math.min(attempts - 1, HIGHEST_EXPONENT))
  // Jitter comes after the cap, so a wait can reach almost twice the cap.
  return addSeconds(at, Math.round(delay * (1 + jitter)))
}
