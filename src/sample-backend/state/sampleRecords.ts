import type {
  ConversationRecap,
  Followup,
  Meeting,
  Person,
  Recap,
  RecapContent,
} from '@/foundations/api/meetingRecords'

import { mailtoUrl, personEvent, whatsappUrl } from '../frame'
import type { NewPersonEvent } from '../frame'
import type { MeetingEntry, MockState } from './mockState'

// The records that the samples are built from, with everything filled in that a sample does not tell.

export const samplePerson = (
  addedAt: string,
  given: Partial<Person> & Pick<Person, 'id' | 'displayName'>,
): Person => ({
  company: null,
  role: null,
  email: null,
  phone: null,
  linkedinUrl: null,
  notes: null,
  source: 'manual',
  lastContactAt: null,
  rhythmDays: null,
  rhythmDueAt: null,
  priority: false,
  archivedAt: null,
  createdAt: addedAt,
  updatedAt: addedAt,
  ...given,
})

export function sampleMeeting(
  person: Person,
  given: Pick<Meeting, 'id' | 'identityId' | 'source' | 'context' | 'durationSeconds'> & {
    startedAt: string
  } & Partial<Meeting>,
): Meeting {
  const consentRecorded = given.source !== 'debrief'
  return {
    status: 'ready',
    failureReason: null,
    title: null,
    language: 'en',
    people: [{ id: person.id, displayName: person.displayName, company: person.company }],
    consentRecorded,
    consentRecordedAt: consentRecorded ? given.startedAt : null,
    createdAt: given.startedAt,
    updatedAt: given.startedAt,
    ...given,
  }
}

export const sampleRecap = <Content extends RecapContent>(
  id: string,
  meetingId: string,
  createdAt: string,
  content: Content,
): Recap & { content: Content } => ({
  id,
  meetingId,
  version: 1,
  author: 'model',
  content,
  createdAt,
  updatedAt: createdAt,
})

/** What was agreed in a short conversation, with the rest of its recap left empty. */
export const shortRecap = (
  given: Pick<ConversationRecap, 'tldr' | 'theirIntent'> & Partial<ConversationRecap>,
): ConversationRecap => ({ myPromises: [], nextStep: null, keyPoints: [], ...given })

export const emailDraft = (to: string | null, subject: string, body: string) => ({
  to,
  subject,
  body,
  mailtoUrl: mailtoUrl(to, subject, body),
})

export const whatsappDraft = (to: string | null, text: string) => ({
  to,
  text,
  url: whatsappUrl(to, text),
})

export const sampleFollowup = (
  given: Pick<Followup, 'id' | 'meetingId' | 'personId' | 'status' | 'createdAt'> &
    Partial<Followup>,
): Followup => ({
  email: null,
  whatsapp: null,
  sent: { email: null, whatsapp: null },
  updatedAt: given.createdAt,
  ...given,
})

export function addSampleMeeting(
  state: MockState,
  { meeting, recap, transcript, followup }: Partial<MeetingEntry> & Pick<MeetingEntry, 'meeting'>,
) {
  state.meetings.set(meeting.id, {
    meeting,
    recap: recap ?? null,
    transcript: transcript ?? null,
    followup: followup ?? null,
    readyAt: null,
    recappingAt: null,
  })
}

/** Events of the samples are numbered by their place in the list, whichever sample they belong to. */
export const addSampleEvent = (state: MockState, prefix: string, event: NewPersonEvent) =>
  state.events.push(personEvent(`${prefix}_${state.events.length + 1}`, event))
