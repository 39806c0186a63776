import type { CalendarDate, Instant, OutputLanguage, UploadTicket } from './accountRecords'

// People

export type Person = {
  id: string
  displayName: string
  company: string | null
  role: string | null
  email: string | null
  /** "+", the country code and the number, digits only. */
  phone: string | null
  linkedinUrl: string | null
  notes: string | null
  source: 'manual' | 'share_back'
  lastContactAt: Instant | null
  rhythmDays: number | null
  /** When the person counts as gone quiet; null without a rhythm or while archived. */
  rhythmDueAt: Instant | null
  priority: boolean
  archivedAt: Instant | null
  createdAt: Instant
  updatedAt: Instant
}

export type PersonSummary = Pick<Person, 'id' | 'displayName' | 'company'>

export type PersonListItem = Person & {
  latestMeeting: Pick<Meeting, 'id' | 'source' | 'status' | 'context' | 'startedAt'> | null
  nextReminder: Pick<Reminder, 'id' | 'text' | 'dueAt'> | null
  followupStatus: FollowupStatus | null
}

export type PersonDetail = Person & { suggestedRhythmDays: number }

export type HandoffChannel = 'email' | 'whatsapp'
export type ReachOutChannel = HandoffChannel | 'phone'

type NoDetails = Record<string, never>

export type PersonEvent = {
  id: string
  personId: string
  occurredAt: Instant
  meetingId: string | null
  reminderId: string | null
  followupId: string | null
  shareBackId: string | null
} & (
  | {
      kind: 'person_created' | 'share_back_received' | 'recap_ready' | 'selfie_added'
      details: NoDetails
    }
  /** Without details when the person was linked by naming a speaker. */
  | { kind: 'meeting_linked'; details: { source?: MeetingSource; context?: string } }
  | { kind: 'followup_sent'; details: { channel: HandoffChannel } }
  | { kind: 'reminder_created' | 'reminder_completed'; details: { text: string } }
  | { kind: 'reached_out'; details: { channel: ReachOutChannel } }
)

export type SelfiePhotoLink = { url: string; expiresAt: Instant }

// Meetings and recordings

/** "internal" is a team meeting; absent or "networking" is a conversation with other people. */
export type MeetingKind = 'internal' | 'networking'
export type MeetingSource = 'in_person' | 'web_recorder' | 'import' | 'debrief'
export type MeetingStatus = 'awaiting_upload' | 'transcribing' | 'recapping' | 'ready' | 'failed'

export type Meeting = {
  id: string
  identityId: string
  kind?: MeetingKind
  source: MeetingSource
  status: MeetingStatus
  /**
   * "upload_failed", "upload_expired", "transcription_failed" or "recap_failed"; any other value
   * counts as a general failure.
   */
  failureReason: string | null
  title: string | null
  context: string | null
  consentRecorded: boolean
  consentRecordedAt: Instant | null
  /** Fall back to `createdAt`. */
  startedAt: Instant | null
  durationSeconds: number | null
  language: string | null
  people: PersonSummary[]
  recapLanguage?: OutputLanguage
  createdAt: Instant
  updatedAt: Instant
}

export type MeetingListItem = Meeting & { summaryLine: string | null }

export type TranscriptionRetry = 'available' | 'consent_missing' | 'audio_gone' | 'not_allowed'
export type MeetingAudio = { durationSeconds: number | null; keptUntil: Instant }

export type MeetingDetail = {
  meeting: Meeting
  /** Oldest first. */
  recordings: Recording[]
  transcript: Transcript | null
  recap: Recap | null
  followup: FollowupSummary | null
  /** Only for a meeting whose transcription failed. */
  transcriptionRetry: TranscriptionRetry | null
  /** The stored sound, while there is any to hear. */
  audio: MeetingAudio | null
}

export type RecordingState = 'pending' | 'uploaded' | 'expired' | 'deleted'

export type Recording = {
  id: string
  meetingId: string
  state: RecordingState
  contentType: string
  expectedBytes: number
  actualBytes: number | null
  durationSeconds: number | null
  uploadExpiresAt: Instant
  uploadedAt: Instant | null
  deleteAfter: Instant | null
  createdAt: Instant
}

export type DebriefPrepareInput = {
  idempotencyKey: string
  identityId?: string
  kind?: MeetingKind
  personIds: string[]
  context?: string
  startedAt: Instant
  contentType: string
  expectedBytes: number
  durationSeconds?: number
}

export type RecordingPrepareInput = DebriefPrepareInput & {
  source: Exclude<MeetingSource, 'debrief'>
  /** To send the sound again into a meeting whose upload failed. */
  meetingId?: string
  consentRecorded: boolean
  calendarEventId?: string
  /** Imports only. */
  originalFilename?: string
}

export type PrepareReply = { meeting: Meeting; recording: Recording; upload: UploadTicket }

export type RecordingCompleteInput = {
  recordingId: string
  idempotencyKey: string
  actualBytes?: number
  durationSeconds?: number
  micDominantIntervals?: unknown
}

export type CompleteReply = { meeting: Meeting; recording: Recording }

// Transcripts

export type SpeakerAssignment =
  | { kind: 'user' }
  | { kind: 'person'; personId: string; displayName: string }
  | { kind: 'unknown'; label: string }

/** What the user says of a voice; the backend knows the names of people. */
export type SpeakerLabel =
  Exclude<SpeakerAssignment, { kind: 'person' }> | { kind: 'person'; personId: string }

export type SpeakerAttribution = 'mic' | 'guess' | 'manual' | 'debrief'

export type TranscriptSegment = {
  speaker: string
  /** Without a time when the line could not be placed in the recording. */
  startSeconds: number | null
  endSeconds: number | null
  text: string
}

export type Transcript = {
  id: string
  language: string | null
  createdAt: Instant
  speakers: Record<string, SpeakerAssignment>
  /** How the user's own voice was found; absent counts as "guess". */
  speakerAttribution?: SpeakerAttribution
  segments: TranscriptSegment[]
  /** For a transcript without segments. */
  text?: string
  /** Speakers changed after the recap was written. */
  recapNeedsSpeakerUpdate?: boolean
}

// Recaps

export type RecapPromise = { text: string; dueDate: CalendarDate | null }
export type OwnedRecapPromise = RecapPromise & { owner: string | null }

export type ConversationRecap = {
  kind?: 'networking'
  tldr: string
  theirIntent: { text: string; tags: string[] }
  myPromises: RecapPromise[]
  theirPromises?: OwnedRecapPromise[]
  nextStep: { text: string; dueDate: CalendarDate | null } | null
  keyPoints: string[]
  decisions?: string[]
  openQuestions?: string[]
}

export type ActionItem = {
  owner: string | null
  task: string
  dueDate: CalendarDate | null
  /** Kept only when true. */
  done?: boolean
}

export type InternalRecap = {
  kind: 'internal'
  summary: string
  decisions: string[]
  actionItems: ActionItem[]
  blockers: string[]
  openQuestions: string[]
}

export type RecapContent = ConversationRecap | InternalRecap

export type Recap = {
  id: string
  meetingId: string
  version: number
  author: 'model' | 'user'
  content: RecapContent
  /** The user's voice was not known, so every promise stands under its speaker in `theirPromises`. */
  promisesBySpeaker?: boolean
  createdAt: Instant
  updatedAt: Instant
}

export type RecapRevision = {
  id: string
  version: number
  createdAt: Instant
  origin: 'generated' | 'edited' | 'restored'
  isCurrent: boolean
  restoredFromRevisionId: string | null
  promptVersion: string | null
}

// Follow-ups, promises and reminders

export type EmailDraft = { to: string | null; subject: string; body: string; mailtoUrl: string }
export type WhatsAppDraft = { to: string | null; text: string; url: string }

export type FollowupStatus = 'pending' | 'ready' | 'sent' | 'failed'

export type Followup = {
  id: string
  meetingId: string
  personId: string | null
  status: FollowupStatus
  email: EmailDraft | null
  whatsapp: WhatsAppDraft | null
  sent: Record<HandoffChannel, Instant | null>
  createdAt: Instant
  updatedAt: Instant
}

export type FollowupSummary = Pick<Followup, 'id' | 'status'>

export type PromiseStatus = 'open' | 'done' | 'dropped'

/** Something the user or the other side said they would do; named so that JavaScript keeps its own `Promise`. */
export type PromiseRecord = {
  id: string
  meetingId: string
  personId: string | null
  direction: 'mine' | 'theirs'
  text: string
  ownerName: string | null
  dueDate: CalendarDate | null
  status: PromiseStatus
  closedAt: Instant | null
  createdAt: Instant
  updatedAt: Instant
}

export type ReminderStatus = 'scheduled' | 'done' | 'dismissed'
export type ReminderSource = 'manual' | 'next_step'

export type Reminder = {
  id: string
  personId: string | null
  meetingId: string | null
  text: string
  dueAt: Instant
  status: ReminderStatus
  source: ReminderSource
  completedAt: Instant | null
  createdAt: Instant
  updatedAt: Instant
}

// Relationship memory

export type FactPredicate =
  'works_at' | 'needs' | 'offers' | 'cares_about' | 'knows' | 'met_at' | 'has_coming_up'
export type FactStatus = 'suggested' | 'confirmed' | 'rejected'

export type FactSide =
  | { kind: 'user' }
  | { kind: 'person'; personId: string; displayName: string }
  /** A name that fits none of the user's people. */
  | { kind: 'mention'; name: string }
  | {
      kind: 'entity'
      entityId: string
      entityKind: 'organisation' | 'topic' | 'event'
      name: string
    }
  | { kind: 'text'; text: string; date: CalendarDate | null }

/** Where a fact was said. */
export type FactReceipt = {
  meetingId: string
  meetingTitle: string | null
  meetingStartedAt: Instant
  segmentIndex: number
  startSeconds: number | null
  speakerName: string | null
  quote: string
  /** It still fits the meeting's transcript; only then can it be opened there. */
  current: boolean
}

export type Fact = {
  id: string
  meetingId: string
  subject: FactSide
  object: FactSide
  predicate: FactPredicate
  detail: string | null
  confidence: string
  status: FactStatus
  editedText: string | null
  speakersGuessed: boolean
  receipt: FactReceipt
  createdAt: Instant
  updatedAt: Instant
}

export type FactsAccess = { available: boolean; consentCovers: boolean; memoryEnabled: boolean }
export type FactGroup = { predicate: FactPredicate; facts: Fact[] }
export type PersonFactsPage = {
  access: FactsAccess
  groups: FactGroup[]
  nextCursor: string | null
}
export type MeetingFacts = { access: FactsAccess; facts: Fact[] }

export type MemorySettings = {
  available: boolean
  enabled: boolean
  consentCovers: boolean
  learning: { done: number; total: number } | null
}

export type BriefPromise = { id: string; text: string; due: CalendarDate | null }
export type BriefFact = { factId: string; text: string; date: CalendarDate | null }

export type Brief = {
  lastMeeting: {
    meetingId: string
    title: string | null
    at: Instant
    summary: string | null
  } | null
  myPromises: BriefPromise[]
  theirPromises: BriefPromise[]
  needs: BriefFact[]
  offers: BriefFact[]
  comingUp: BriefFact[]
}

export type PersonBrief = { access: FactsAccess; brief: Brief | null }

export type KeepWarmDraft = {
  status: 'ready' | 'nothing_to_write_from'
  email: EmailDraft | null
  whatsapp: WhatsAppDraft | null
}

// Playback and retry

export type PlaybackUnavailable = {
  status: 'unavailable'
  reason: 'not_uploaded' | 'processing' | 'deleted'
}
export type PlaybackAvailability = { status: 'ready' } | PlaybackUnavailable
export type PlaybackLink =
  | {
      status: 'ready'
      url: string
      expiresAt: Instant
      ttlSeconds: number
      contentType: string
      durationSeconds: number | null
    }
  | PlaybackUnavailable

export type TranscriptionRetryReply =
  | { status: 'queued' }
  | {
      status: 'refused'
      reason:
        | 'already_running'
        | 'not_failed'
        | 'not_a_transcription_failure'
        | 'consent_missing'
        | 'audio_gone'
    }
  | { status: 'rate_limited'; retryAfterMs: number }

// Today

export type MetItem = {
  meetingId: string
  title: string | null
  startedAt: Instant
  source: MeetingSource
  person: PersonSummary
  followup: { status: FollowupStatus; whatsappText: string | null; hasEmail: boolean } | null
}

export type NextStepItem = Reminder & { person: PersonSummary | null; brief: Brief | null }

export type OpenPromiseItem = PromiseRecord & {
  person: PersonSummary | null
  meeting: { id: string; title: string | null; startedAt: Instant }
}

export type NoNextStepItem = {
  meetingId: string
  title: string | null
  startedAt: Instant
  person: PersonSummary
  suggestedRhythmDays: number
}

export type QuietItem = {
  person: PersonSummary & Pick<Person, 'priority' | 'email' | 'phone'>
  rhythmDays: number
  rhythmDueAt: Instant
  lastContactAt: Instant | null
  lastMeeting: { id: string; startedAt: Instant; tldr: string | null } | null
  /** Counted up to 20 together. */
  openPromises: { mine: number; theirs: number }
}

export type TodayPayload = {
  date: CalendarDate
  met: MetItem[]
  nextSteps: NextStepItem[]
  promises: OpenPromiseItem[]
  noNextStep: NoNextStepItem[]
  quiet: QuietItem[]
}
