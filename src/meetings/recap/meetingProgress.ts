import type { MeetingDetail, TranscriptionRetry } from '@/foundations/api/meetingRecords'
import { RECORDING_LIMITS } from '@/foundations/limits/limits'
import { deviceName } from '@/foundations/words/deviceWords'

/** How far a meeting has come on its way to a recap, and what to say of it. */

export const isPipelineBusy = (status: string): boolean =>
  status === 'awaiting_upload' || status === 'transcribing' || status === 'recapping'

export function isWaitingOnServer(detail: MeetingDetail | null): boolean {
  if (!detail) return false
  const { status } = detail.meeting
  return isPipelineBusy(status) || (status === 'ready' && detail.followup?.status === 'pending')
}

export type StepWord =
  'Pending' | 'Working' | 'Writing' | 'Waiting' | 'Ready' | 'Drafted' | 'Sent' | 'Failed' | 'None'
export type WorkflowSteps = { transcript: StepWord; recap: StepWord; followup?: StepWord }

const FOLLOWUP_WORDS = {
  pending: 'Waiting',
  ready: 'Drafted',
  sent: 'Sent',
  failed: 'Failed',
} as const

/** Nothing for a status that this build does not know. */
export function workflowStatus({
  meeting,
  followup,
}: Pick<MeetingDetail, 'meeting' | 'followup'>): WorkflowSteps | null {
  switch (meeting.status) {
    case 'awaiting_upload':
      return { transcript: 'Pending', recap: 'Waiting', followup: 'Waiting' }
    case 'transcribing':
      return { transcript: 'Working', recap: 'Waiting', followup: 'Waiting' }
    case 'recapping':
      return { transcript: 'Ready', recap: 'Writing', followup: 'Waiting' }
    case 'ready':
      return {
        transcript: 'Ready',
        recap: 'Ready',
        followup: followup ? FOLLOWUP_WORDS[followup.status] : 'None',
      }
    case 'failed':
      return meeting.failureReason === 'recap_failed'
        ? { transcript: 'Ready', recap: 'Failed', followup: 'Waiting' }
        : { transcript: 'Failed', recap: 'Waiting', followup: 'Waiting' }
    default:
      return null
  }
}

/** What the one button of a failed meeting does. */
export type FailureAction = 'regenerate' | 'retry' | 'consent' | 'import' | 'check' | 'none'
export type FailureCopy = { title: string; body: string; action: FailureAction }

export const TRANSCRIPTION_FAILED_TITLE = 'Could not transcribe this recording'

export function failureCopy(
  reason: string | null,
  retry: TranscriptionRetry | null = null,
): FailureCopy {
  switch (reason) {
    case 'recap_failed':
      return {
        title: 'Could not write this recap',
        body: 'The conversation was transcribed, but writing the recap failed. Orvo can try again.',
        action: 'regenerate',
      }
    case 'transcription_failed':
      return { title: TRANSCRIPTION_FAILED_TITLE, ...transcriptionFailedCopy(retry) }
    case 'upload_failed':
      return {
        title: 'The recording did not upload',
        body: `If it was recorded on this ${deviceName()}, it is waiting in Import. Open Import to send it again.`,
        action: 'import',
      }
    case 'upload_expired':
      return {
        title: 'The upload ran out of time',
        body: `The recording did not arrive before its upload link expired. If it was recorded on this ${deviceName()}, open Import to send it again.`,
        action: 'import',
      }
    default:
      return {
        title: 'Could not write this recap',
        body: 'Something went wrong while Orvo was working on this meeting.',
        action: 'check',
      }
  }
}

const KEPT =
  'Orvo has your recording, but turning it into text did not work, so there is no recap yet.'
const NOT_KEPT = 'Turning this recording into text did not work, so there is no recap.'

export function transcriptionFailedCopy(
  retry: TranscriptionRetry | null,
): Omit<FailureCopy, 'title'> {
  switch (retry) {
    case 'available':
      return { body: `${KEPT} You can try again.`, action: 'retry' }
    case 'consent_missing':
      return {
        body: `${KEPT} To try again, allow AI processing first: open My card, then Your account.`,
        action: 'consent',
      }
    case 'audio_gone':
      return {
        body: `${NOT_KEPT} The recording is no longer kept, so Orvo cannot try again.`,
        action: 'none',
      }
    case 'not_allowed':
      return {
        body: `${NOT_KEPT} Your account is being deleted, so Orvo cannot try again.`,
        action: 'none',
      }
    default:
      return { body: `${NOT_KEPT} Check again in a moment.`, action: 'check' }
  }
}

/** Limits of former versions of the app; their recordings are still there to read. */
export const EARLIER_RECORDING_LIMITS_SEC = [12_600]

/** The limit in seconds at which Orvo's own recorder stopped this meeting, if it did. */
export function recordingLimitReached({
  meeting,
  recordings,
  audio,
}: Pick<MeetingDetail, 'meeting' | 'recordings' | 'audio'>): number | null {
  if (meeting.source !== 'in_person' && meeting.source !== 'web_recorder') return null
  const lengthInSeconds = Math.max(
    ...[meeting, audio, ...recordings].map((it) => it?.durationSeconds ?? 0),
  )
  if (lengthInSeconds >= RECORDING_LIMITS.maxDurationSec - 1) return RECORDING_LIMITS.maxDurationSec
  return (
    EARLIER_RECORDING_LIMITS_SEC.find((limit) => Math.abs(lengthInSeconds - limit) <= 1) ?? null
  )
}
