/*
 * Works out whether a failed transcription of a sample meeting can be run again, and builds a
 * failed meeting to try that on. The results build on each other: the audio still stored decides
 * the availability shown on the meeting, and that availability decides part of the reason for
 * refusing a retry. The functions keep no state; the clock, the scenario and the retention period
 * come in as arguments, so the same input gives the same answer.
 */
import { DAY_MS, HOUR_MS } from '@/contracts/time/spans'
import type {
  Meeting,
  MeetingAudio,
  MeetingDetail,
  Person,
  Recording,
  TranscriptionRetryReply,
} from '@/foundations/api/meetingRecords'

export const MOCK_TRANSCRIPTION_RETRY_SCENARIOS = [
  'ok',
  'fails_again',
  'rate_limited',
  'already_running',
  'audio_gone',
  'consent_missing',
  'not_allowed',
  'error',
  'hang',
] as const
export type MockTranscriptionRetryScenario = (typeof MOCK_TRANSCRIPTION_RETRY_SCENARIOS)[number]

export const MOCK_FAILED_MEETING_ID = 'mtg_failed'
export const MOCK_RETRY_RATE_LIMIT_MS = 5 * 3_600_000
/** How often one meeting may be transcribed again within a day. */
export const MOCK_RETRIES_PER_MEETING = 3

const FAILED_MEETING_AGE_MS = 26 * HOUR_MS

type RetryAvailability = MeetingDetail['transcriptionRetry']
type RetryRefusal = Extract<TranscriptionRetryReply, { status: 'refused' }>['reason']

/** The audio that is still stored for a meeting, and until when. */
export function mockMeetingAudio(
  meeting: Meeting,
  recordings: readonly Recording[],
  retentionDays: number,
  now: number,
): MeetingAudio | null {
  if (meeting.status === 'awaiting_upload') return null
  // The last entry counts as the current recording. With an empty list this is undefined, and the
  // times and length of the meeting itself are used below.
  const recording = recordings.at(-1)
  if (recording && recording.state !== 'uploaded') return null

  const storedAt = recording?.uploadedAt ?? meeting.startedAt ?? meeting.createdAt
  // A deletion time on the recording wins over the general retention period. Without one, audio
  // stored on 1 March with 30 days of retention is kept until 31 March.
  const keptUntil = recording?.deleteAfter
    ? Date.parse(recording.deleteAfter)
    : Date.parse(storedAt) + retentionDays * DAY_MS
  // Audio whose time runs out exactly now already counts as gone.
  if (keptUntil <= now) return null

  return {
    durationSeconds: recording?.durationSeconds ?? meeting.durationSeconds,
    keptUntil: new Date(keptUntil).toISOString(),
  }
}

/** Whether a meeting may be transcribed again; null where there is nothing to try again. */
export function mockTranscriptionRetry(
  meeting: Meeting,
  audio: MeetingAudio | null,
  scenario: MockTranscriptionRetryScenario,
  aiAllowed: boolean,
): RetryAvailability {
  if (meeting.status !== 'failed' || meeting.failureReason !== 'transcription_failed') return null
  if (scenario === 'not_allowed') return 'not_allowed'
  // Missing consent is reported before missing audio, so a meeting that lacks both reads as
  // 'consent_missing'.
  if (scenario === 'consent_missing' || !aiAllowed) return 'consent_missing'
  return audio ? 'available' : 'audio_gone'
}

export function mockRetryRefusal(
  meeting: Meeting,
  availability: RetryAvailability,
  scenario: MockTranscriptionRetryScenario,
): RetryRefusal | null {
  // This has to come before the status check below, which would otherwise report a meeting in
  // transcription as 'not_failed'.
  if (meeting.status === 'transcribing' || scenario === 'already_running') return 'already_running'
  if (meeting.status !== 'failed') return 'not_failed'
  if (meeting.failureReason !== 'transcription_failed') return 'not_a_transcription_failure'
  // Null means no refusal from here. An availability of 'not_allowed' also ends up as null, so a
  // caller has to look at that case itself.
  return availability === 'consent_missing' || availability === 'audio_gone' ? availability : null
}

type FailedMeetingInput = {
  identityId: string
  person: Pick<Person, 'id' | 'displayName' | 'company'>
  now: number
  retentionDays: number
  scenario: MockTranscriptionRetryScenario
  durationSeconds: number
}

/** A meeting to try the retry on. */
export function mockFailedMeeting(input: FailedMeetingInput): Meeting {
  const { identityId, person, now, retentionDays, scenario, durationSeconds } = input
  // Under 'audio_gone' the meeting is five days older than the retention period: with 30 days it
  // took place 35 days ago, so mockMeetingAudio finds its time run out. Otherwise it is 26 hours
  // old, which stays within a retention of two days or more.
  const age = scenario === 'audio_gone' ? (retentionDays + 5) * DAY_MS : FAILED_MEETING_AGE_MS
  const at = new Date(now - age).toISOString()
  return {
    id: MOCK_FAILED_MEETING_ID,
    identityId,
    source: 'in_person',
    status: 'failed',
    failureReason: 'transcription_failed',
    title: null,
    context: 'Breakfast',
    consentRecorded: true,
    consentRecordedAt: at,
    startedAt: at,
    durationSeconds,
    language: null,
    people: [{ id: person.id, displayName: person.displayName, company: person.company }],
    createdAt: at,
    updatedAt: at,
  }
}
