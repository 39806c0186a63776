import type { Card, Identity, User } from '@/foundations/api/accountRecords'
import type {
  CompleteReply,
  Followup,
  Meeting,
  Person,
  PersonEvent,
  PrepareReply,
  Recap,
  RecapContent,
  RecapRevision,
  Recording,
  Reminder,
  Transcript,
} from '@/foundations/api/meetingRecords'

/** One meeting with everything that hangs on it. Instants are in milliseconds. */
export type MeetingEntry = {
  meeting: Meeting
  recap: Recap | null
  transcript: Transcript | null
  followup: Followup | null
  readyAt: number | null
  recappingAt: number | null
  failsAt?: number | null
  /** When a failed transcription was tried again. */
  retriedAt?: number[]
  /** How often somebody changed who is speaking. */
  speakerRevision?: number
  /** The speaker revision that the recap being written now knows of. */
  recappingSpeakerRevision?: number
}

/** `putDone` tells whether the file has reached storage; it never leaves the sample backend. */
export type StoredRecording = Recording & { putDone: boolean }

export type StoredConsent = { version: string; grantedAt: string }

export type StoredAccount = {
  activeIdentityId: string
  user: Omit<User, 'aiProcessingConsent'> & { aiProcessingConsent: StoredConsent | null }
  /** Worked out on every read, from the identity in force. */
  card: null
}

export type StoredRevision = {
  summary: RecapRevision
  content: RecapContent
  /** Belongs to the content: it tells on which side the content's promises stand. */
  promisesBySpeaker?: boolean
}

/** Everything the sample backend remembers. It lives in memory only; maps keep the order of entry. */
export type MockState = {
  identities: Map<string, Identity>
  me: StoredAccount
  people: Map<string, Person>
  meetings: Map<string, MeetingEntry>
  recordings: Map<string, StoredRecording>
  reminders: Map<string, Reminder>
  events: PersonEvent[]
  /** The identities whose card a person answered with their own details. */
  shareBackIdentities: Map<string, string[]>
  cards: Map<string, Card>
  prepareReplies: Map<string, PrepareReply>
  completeReplies: Map<string, { meetingId: string; recordingId: CompleteReply['recording']['id'] }>
  /** The one counter behind every identifier made after the seed. */
  nextId: number
}
