import type { CalendarProvider, IdentityKind, Instant, OutputLanguages } from './accountRecords'
import type {
  ConversationRecap,
  FactStatus,
  HandoffChannel,
  InternalRecap,
  MeetingStatus,
  PromiseStatus,
  ReminderSource,
  ReminderStatus,
} from './meetingRecords'

// What the backend's functions are asked with. An optional field is left out, never sent as null,
// unless null clears the value.

export type NoArguments = Record<string, never>

/** `cursor` comes from the page before; `limit` is 1 to 100. */
export type Paging = { cursor?: string; limit?: number }

// Account, identities, cards and Macs

export type AccountChanges = { timezone?: string; outputLanguage?: Partial<OutputLanguages> }

export type IdentityFilter = { includeArchived?: boolean }
export type NewIdentity = { label: string; kind: IdentityKind; company?: string | null }
export type IdentityChanges = { label?: string; company?: string | null }

export type LogoUpload = {
  identityId: string
  contentType: 'image/png' | 'image/jpeg' | 'image/gif'
  /** In bytes. */
  contentLength: number
}

export type CardChoice = { identityId?: string }

export type MacSignInRequest = {
  challenge: string
  deviceName: string
  platform: 'macos'
  appVersion?: string
}
export type UnlinkAllReason = 'settings' | 'password_reset'

// Calendars

export type CalendarStart = { provider: CalendarProvider; platform: 'ios' | 'web' }
/** As the provider's sign-in page handed them back: a code, or an error. */
export type CalendarFinish = { state: string; code?: string; error?: string }

// People and what is remembered about them

export type PeopleFilter = Paging & { q?: string; archived?: boolean; identityId?: string }

export type NewPerson = {
  displayName: string
  company?: string
  role?: string
  email?: string
  phone?: string
  linkedinUrl?: string
  notes?: string
}

export type PersonChanges = {
  displayName?: string
  company?: string | null
  role?: string | null
  email?: string | null
  phone?: string | null
  linkedinUrl?: string | null
  notes?: string | null
  archived?: boolean
  rhythmDays?: number | null
  priority?: boolean
}

export type SnoozeDays = 14 | 30

export type FactChanges = {
  status?: Exclude<FactStatus, 'suggested'>
  /** null goes back to Orvo's own wording. */
  editedText?: string | null
}
export type FactMentionSide = 'subject' | 'object'

// Meetings and recaps

export type MeetingFilter = Paging & {
  personId?: string
  status?: MeetingStatus
  identityId?: string
}

export type MeetingChanges = {
  title?: string | null
  context?: string | null
  personIds?: string[]
  identityId?: string
  consentRecorded?: boolean
}

export type RecapRestore = { meetingId: string; revisionId: string; expectedVersion: number }
export type RecapEdit = {
  baseVersion: number
  content: Partial<ConversationRecap> | Partial<InternalRecap>
}
export type RecapRewrite = { feedback?: string; language?: OutputLanguages['recap'] }

// Follow-ups, promises and reminders

export type FollowupSent = { channel: HandoffChannel; sentAt?: Instant }
export type SkippedPrompt = 'followup' | 'next_step'

export type PromiseFilter = Paging & { status?: PromiseStatus } & (
    { meetingId: string; personId?: undefined } | { personId: string; meetingId?: undefined }
  )

export type ReminderFilter = Paging & { status?: ReminderStatus; personId?: string }
export type NewReminder = {
  text: string
  dueAt: Instant
  personId?: string
  meetingId?: string
  source?: ReminderSource
}
export type ReminderChanges = { text?: string; dueAt?: Instant; status?: ReminderStatus }
