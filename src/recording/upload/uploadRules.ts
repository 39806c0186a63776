/*
 * Holds the decisions of an upload that need neither network nor store. One group checks a local
 * recording against the limits and shapes it into the input for the backend; another reads a
 * meeting's status to tell whether its sound has arrived or may be sent again. `progressOf` fits
 * the progress of a single step into one fraction for the whole upload. Apart from the errors
 * thrown for unusable recordings, the functions only return values and leave their arguments
 * unchanged.
 */
import type {
  DebriefPrepareInput,
  MeetingDetail,
  RecordingPrepareInput,
} from '@/foundations/api/meetingRecords'
import { RECORDING_CONTENT_TYPES, RECORDING_LIMITS } from '@/foundations/limits/limits'
import { formatLimit } from '@/foundations/time/lengths'

import type { LocalRecording } from '../store/localRecording'
import { LocalRecordingError, RecordingLimitError } from '../store/recordingErrors'

export type UploadStep = 'preparing' | 'sending' | 'completing' | 'cleaning_up'
export type UploadProgress = { step: UploadStep; fraction: number }

/** The part of the whole upload that each step takes. */
export const PROGRESS_BANDS: Record<UploadStep, readonly [low: number, high: number]> = {
  preparing: [0, 0.1],
  sending: [0.1, 0.95],
  completing: [0.95, 0.99],
  cleaning_up: [0.99, 1],
}

/**
 * Halfway through `sending` gives 0.1 + 0.85 * 0.5 = 0.525 of the whole.
 */
export function progressOf(step: UploadStep, fractionOfStep: number): UploadProgress {
  const [low, high] = PROGRESS_BANDS[step]
  // Clamping keeps a step inside its band; NaN or an infinite value, as from a division by an
  // unknown total, counts as 0.
  const done = Number.isFinite(fractionOfStep) ? Math.min(1, Math.max(0, fractionOfStep)) : 0
  return { step, fraction: low + (high - low) * done }
}

export const isDebrief = ({ meeting }: LocalRecording): boolean => meeting.source === 'debrief'

/** Refuses what the backend would refuse anyway, before anything is sent. */
export function checkRecordingLimits(
  { contentType, byteSize, durationSec }: LocalRecording,
  debrief: boolean,
): void {
  // The checks run in the order type, empty, size, length, and the first that fails decides the
  // message.
  const limits = RECORDING_LIMITS
  const maxBytes = debrief ? limits.debriefMaxBytes : limits.maxBytes
  const maxSeconds = debrief ? limits.debriefMaxDurationSec : limits.maxDurationSec
  if (!(RECORDING_CONTENT_TYPES as readonly string[]).includes(contentType)) {
    throw new RecordingLimitError(
      'Orvo can use audio or video files (m4a, aac, mp3, wav, webm, mp4, mov).',
    )
  }
  // Written as a negation so that NaN is refused too; `byteSize <= 0` would let it through.
  if (!(Number.isFinite(byteSize) && byteSize > 0)) {
    throw new RecordingLimitError('The recording is empty. Nothing was captured.')
  }
  // A recording of exactly the maximum size still passes, and so does one of exactly the maximum
  // length below.
  if (byteSize > maxBytes) {
    // Counts 1,048,576 bytes to the megabyte, so a limit of 104,857,600 bytes would read as 100
    // MB.
    const megabytes = Math.round(maxBytes / 1_048_576)
    throw new RecordingLimitError(`Recordings are limited to ${megabytes} MB.`)
  }
  // A length of null means it was not measured and is no reason to refuse.
  if (durationSec !== null && durationSec > maxSeconds) {
    const kind = debrief ? 'Debriefs' : 'Recordings'
    throw new RecordingLimitError(`${kind} are limited to ${formatLimit(maxSeconds)}.`)
  }
}

/**
 * The caller has to add the idempotency key, which the return type leaves out. A `meetingId` is
 * passed on only when there is one.
 */
export function recordingPrepareInput(
  recording: LocalRecording,
  meetingId?: string | null,
): Omit<RecordingPrepareInput, 'idempotencyKey'> {
  const { id, meeting, uploadName } = recording
  const { source } = meeting
  if (source === 'debrief') {
    throw new LocalRecordingError(
      'corrupt_metadata',
      `Recording ${id} is a debrief; use prepareDebrief`,
    )
  }
  // The conditional spreads leave a key out altogether when its value is missing, instead of
  // sending null or an empty string.
  return {
    source,
    ...(meetingId && { meetingId }),
    ...choicesOf(recording),
    personIds: personIdsOf(recording),
    consentRecorded: meeting.consentRecorded,
    ...(meeting.context && { context: meeting.context }),
    ...(meeting.calendarEventId && { calendarEventId: meeting.calendarEventId }),
    ...fileFactsOf(recording),
    ...(source === 'import' && { originalFilename: uploadName }),
  }
}

/**
 * Unlike the input for other recordings, this one carries no source, meeting id, consent or
 * calendar event.
 */
export function debriefPrepareInput(
  recording: LocalRecording,
): Omit<DebriefPrepareInput, 'idempotencyKey'> {
  const { context } = recording.meeting
  return {
    ...choicesOf(recording),
    personIds: personIdsOf(recording),
    ...(context && { context }),
    ...fileFactsOf(recording),
  }
}

const choicesOf = ({ meeting: { identityId, kind } }: LocalRecording) => ({
  ...(identityId && { identityId }),
  ...(kind && { kind }),
})

/**
 * No person gives an empty list, not a missing key.
 */
const personIdsOf = ({ meeting }: LocalRecording) => (meeting.personId ? [meeting.personId] : [])

const fileFactsOf = (recording: LocalRecording) => ({
  startedAt: recording.meeting.startedAt,
  contentType: recording.contentType,
  expectedBytes: recording.byteSize,
  ...durationOf(recording),
})

/** Nothing when the length was not measured. */
export function durationOf({ durationSec }: LocalRecording): { durationSeconds?: number } {
  if (durationSec === null || !Number.isFinite(durationSec) || durationSec <= 0) return {}
  // Rounds to whole seconds but never down to zero: 0.3 becomes 1, and 61.5 becomes 62.
  return { durationSeconds: Math.max(1, Math.round(durationSec)) }
}

/**
 * Looks at the same three fields that `withoutLinks` clears, so the two have to change together.
 */
export const hasLinks = ({ meeting }: LocalRecording): boolean =>
  Boolean(meeting.personId || meeting.calendarEventId || meeting.identityId)

/** The recording without what the user may have deleted while it waited. */
export function withoutLinks(recording: LocalRecording): LocalRecording {
  // Two links are dropped by taking them out of the rest, while `personId` stays as an explicit
  // null.
  const { identityId: _identity, calendarEventId: _event, ...rest } = recording.meeting
  return { ...recording, meeting: { ...rest, personId: null } }
}

/** Whether the sound of a meeting has already reached the backend. */
export function serverHasAudio(
  { meeting, recordings }: Pick<MeetingDetail, 'meeting' | 'recordings'>,
  recordingId?: string | null,
): boolean {
  // Any one of three signs is enough: this very recording is marked uploaded, the meeting is at a
  // later stage, or it failed in a stage that comes after the upload. With a null `recordingId`
  // the meeting's own status decides.
  const { status, failureReason } = meeting
  return (
    recordings.some(({ id, state }) => id === recordingId && state === 'uploaded') ||
    ['transcribing', 'recapping', 'ready'].includes(status) ||
    (status === 'failed' && ['transcription_failed', 'recap_failed'].includes(failureReason ?? ''))
  )
}

/** The upload never arrived, and the meeting still waits for it. */
export const mayUploadAgain = ({ meeting }: Pick<MeetingDetail, 'meeting'>): boolean =>
  meeting.status === 'failed' &&
  ['upload_failed', 'upload_expired'].includes(meeting.failureReason ?? '')
