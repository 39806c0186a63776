import type {
  ConversationRecap,
  Followup,
  InternalRecap,
  Meeting,
  Person,
  RecapContent,
  SpeakerAssignment,
  Transcript,
} from '@/foundations/api/meetingRecords'
import { addDaysToDate } from '@/foundations/time/calendarDates'

import { mailtoUrl, whatsappUrl } from '../frame'
import { ACCOUNT_HOLDER } from './sampleCast'
import { SAMPLE_SCRIPTS } from './sampleScripts'

/**
 * How well the voices of a transcript are known: told apart by the microphone, only assumed, or not
 * assigned to anybody.
 */
type SpeakerMode = 'identified' | 'assumed' | 'unknown'

const UNKNOWN_LENGTH_SECONDS = 240

const firstWord = (name: string | undefined) => name?.trim().split(/\s+/)[0]
const placeOf = (meeting: Meeting) => (meeting.context ? ` at ${meeting.context}` : '')

export const isInternalRecap = (content: RecapContent): content is InternalRecap =>
  content.kind === 'internal'

export function sampleTranscript(
  meeting: Meeting,
  content: RecapContent,
  mode: SpeakerMode = 'identified',
): Transcript {
  const lines = isInternalRecap(content)
    ? teamLines(content)
    : (SAMPLE_SCRIPTS[meeting.id] ?? conversationLines(meeting, content))
  const duration = meeting.durationSeconds ?? UNKNOWN_LENGTH_SECONDS
  const startOf = (line: number) => Math.floor((line * duration) / lines.length)
  return {
    id: `trn_${meeting.id}`,
    language: meeting.language,
    createdAt: meeting.createdAt,
    speakers: speakersOf(meeting, mode),
    speakerAttribution: mode === 'identified' ? 'mic' : 'guess',
    segments: lines.map((text, line) => ({
      speaker: `speaker_${line % 2}`,
      startSeconds: startOf(line),
      endSeconds: startOf(line + 1),
      text,
    })),
  }
}

function speakersOf(meeting: Meeting, mode: SpeakerMode): Record<string, SpeakerAssignment> {
  const person = meeting.people[0]
  const other: SpeakerAssignment = person
    ? { kind: 'person', personId: person.id, displayName: person.displayName }
    : { kind: 'unknown', label: 'Other speaker' }
  switch (mode) {
    case 'identified':
      return { speaker_0: other, speaker_1: { kind: 'user' } }
    case 'assumed':
      return { speaker_0: { kind: 'user' }, speaker_1: other }
    case 'unknown':
      return {
        speaker_0: { kind: 'unknown', label: 'Speaker 1' },
        speaker_1: { kind: 'unknown', label: 'Speaker 2' },
      }
  }
}

const teamLines = ({ summary, decisions, actionItems, blockers, openQuestions }: InternalRecap) => [
  summary,
  ...decisions,
  ...actionItems.map(({ owner, task }) => `${owner ?? 'Unassigned'}: ${task}`),
  ...blockers,
  ...openQuestions,
]

function conversationLines(meeting: Meeting, content: ConversationRecap): string[] {
  const { tldr, theirIntent, myPromises, keyPoints, nextStep } = content
  const name = firstWord(meeting.people[0]?.displayName) ?? 'there'
  const [firstPromise, secondPromise] = myPromises
  return [
    `Thanks for meeting today. ${tldr}`,
    `Hi ${name}, good to talk. What would you like to explore next?`,
    theirIntent.text,
    firstPromise
      ? `I can help with that. ${firstPromise.text}`
      : 'There is no rush, take the time you need.',
    keyPoints.length > 0
      ? `What matters to us: ${keyPoints.join(', ')}`
      : 'Let me think the options through.',
    secondPromise?.text ?? 'I will keep the details so that you need not repeat them.',
    nextStep ? `Shall we do this next: ${nextStep.text}?` : 'Shall we both review this first?',
    nextStep
      ? `Agreed: ${nextStep.text}${nextStep.dueDate ? ` on ${nextStep.dueDate}` : ''}`
      : 'Get in touch whenever you are ready.',
  ]
}

/** The recap that the sample backend writes for any recording. */
export function sampleRecapContent(
  meeting: Meeting,
  person: Pick<Person, 'displayName'> | null,
  date: string,
): RecapContent {
  if (meeting.kind === 'internal') return teamRecap(date)
  const name = firstWord(person?.displayName) ?? 'them'
  const occasion =
    meeting.source === 'debrief' ? `This was a debrief about ${name}` : `You talked with ${name}`
  const dueDate = addDaysToDate(date, 3)
  return {
    tldr: `${occasion}${placeOf(meeting)}. This is a sample recap.`,
    theirIntent: { text: `A talk with ${name}, who is exploring options.`, tags: ['exploring'] },
    myPromises: [{ text: `Send ${name} a short follow-up`, dueDate }],
    nextStep: { text: 'Follow up', dueDate },
    keyPoints: [],
  }
}

const teamRecap = (date: string): InternalRecap => ({
  kind: 'internal',
  summary: 'The team agreed on the launch date. The help pages still need an owner.',
  decisions: ['Launch on the first Monday of the month', 'Keep the price as it is until spring'],
  actionItems: [
    { owner: 'Hafiz', task: 'Finish the sign-up page', dueDate: addDaysToDate(date, 3) },
    {
      owner: ACCOUNT_HOLDER.firstName,
      task: 'Write the launch message',
      dueDate: addDaysToDate(date, 5),
    },
    { owner: 'Mei Chen', task: 'Ask two customers for a quote', dueDate: null },
    { owner: null, task: 'Update the help pages', dueDate: null },
    { owner: 'Hafiz', task: 'Book the room', dueDate: addDaysToDate(date, -1), done: true },
  ],
  blockers: ['The payment provider has not confirmed the account'],
  openQuestions: ['Who answers questions on launch day?', 'Do we invite the press?'],
})

/** Drafts ready to send after a meeting; an internal meeting's go to the whole group. */
export function draftFollowup(
  id: string,
  meeting: Meeting,
  person: Pick<Person, 'id' | 'displayName' | 'email' | 'phone'> | null,
  createdAt: string,
): Followup {
  const { to, subject, body, text } =
    meeting.kind === 'internal' ? teamDraft : conversationDraft(meeting, person)
  return {
    id,
    meetingId: meeting.id,
    personId: meeting.kind === 'internal' ? null : (person?.id ?? null),
    status: 'ready',
    email: { to: to.email, subject, body, mailtoUrl: mailtoUrl(to.email, subject, body) },
    whatsapp: { to: to.phone, text, url: whatsappUrl(to.phone, text) },
    sent: { email: null, whatsapp: null },
    createdAt,
    updatedAt: createdAt,
  }
}

const teamDraft = {
  to: { email: null, phone: null },
  subject: 'Decisions and actions from our meeting',
  body: [
    'Hi all,',
    'We launch on the first Monday of the month and keep the price until spring. The help pages still need an owner.',
    ACCOUNT_HOLDER.firstName,
  ].join('\n\n'),
  text: [
    'From our meeting:',
    '- We launch on the first Monday of the month',
    '- The price stays until spring',
    '- Hafiz finishes the sign-up page',
    '- The help pages need an owner',
  ].join('\n'),
}

function conversationDraft(
  meeting: Meeting,
  person: Pick<Person, 'displayName' | 'email' | 'phone'> | null,
) {
  const name = firstWord(person?.displayName) ?? 'there'
  const subject = `Nice meeting you${placeOf(meeting)}`
  return {
    to: { email: person?.email ?? null, phone: person?.phone ?? null },
    subject,
    body: [
      `Hi ${name},`,
      `${subject}. Here is the follow-up I promised.`,
      `Best,\n${ACCOUNT_HOLDER.firstName}`,
    ].join('\n\n'),
    text: `Hi ${name}! ${subject}. Here is the follow-up I promised.`,
  }
}
