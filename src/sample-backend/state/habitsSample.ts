import type { ConversationRecap, Meeting, Person } from '@/foundations/api/meetingRecords'
import { addDaysToDate, calendarDateInZone, nextStepDueAt } from '@/foundations/time/calendarDates'

import type { MockState } from './mockState'
import { SAMPLE_CAST } from './sampleCast'
import { sampleTranscript } from './sampleContent'
import {
  addSampleEvent,
  addSampleMeeting,
  sampleFollowup,
  sampleMeeting,
  samplePerson,
  sampleRecap,
  shortRecap,
  whatsappDraft,
} from './sampleRecords'
import { atHour } from './sampleTime'

const MENTOR_RHYTHM_DAYS = 90

type Story = {
  cast: { id: string; meetingId: string; firstName: string; displayName: string }
  person: Partial<Person>
  meeting: Pick<Meeting, 'source' | 'context' | 'durationSeconds'> & { startedAt: string }
  sentAt: string
  message: string
  recap: ConversationRecap
}

/** Three more people: one gone quiet, one met lately, and one with a next step due today. */
export function addHabitsSample(state: MockState, now: number, zone: string): void {
  const today = calendarDateInZone(new Date(now).toISOString(), zone)
  const daysAgo = (days: number, hour: number) =>
    new Date(Math.min(now, atHour(addDaysToDate(today, -days), hour, zone))).toISOString()

  const { mentor, founder, freightBuyer } = SAMPLE_CAST
  const lastTalkWithMentor = daysAgo(214, 14)
  const quietFrom = addDaysToDate(calendarDateInZone(lastTalkWithMentor, zone), MENTOR_RHYTHM_DAYS)
  const rateCard = 'Send Farid the rate card'

  const stories: Story[] = [
    {
      cast: mentor,
      person: {
        company: mentor.company,
        role: mentor.role,
        email: mentor.email,
        phone: mentor.phone,
        priority: true,
        rhythmDays: MENTOR_RHYTHM_DAYS,
        rhythmDueAt: new Date(atHour(quietFrom, 0, zone)).toISOString(),
      },
      meeting: {
        source: 'in_person',
        context: 'lunch',
        startedAt: daysAgo(214, 12),
        durationSeconds: 3480,
      },
      sentAt: lastTalkWithMentor,
      message: 'Thank you for lunch, Grace! The job post is on its way.',
      recap: shortRecap({
        tldr: 'Grace talked about her book on first hires and offered to read the hiring plan.',
        theirIntent: { text: 'Glad to help with the first hires.', tags: ['mentor'] },
        myPromises: [{ text: 'Send Grace the job post', dueDate: null }],
        theirPromises: [{ owner: mentor.firstName, text: 'Review the hiring plan', dueDate: null }],
      }),
    },
    {
      cast: founder,
      person: {
        company: founder.company,
        email: founder.email,
        phone: founder.phone,
        createdAt: daysAgo(3, 9),
        updatedAt: daysAgo(3, 12),
      },
      meeting: {
        source: 'in_person',
        context: 'coffee',
        startedAt: daysAgo(3, 10),
        durationSeconds: 2520,
      },
      sentAt: daysAgo(3, 12),
      message: 'Good coffee, Daniel! I will ask my warehouse contact about Penang.',
      recap: shortRecap({
        tldr: 'Daniel launches Loopcart in Penang next month and looks for a warehouse partner.',
        theirIntent: { text: 'Wants introductions in Penang.', tags: ['exploring'] },
        myPromises: [{ text: 'Ask the warehouse contact about Penang', dueDate: null }],
        theirPromises: [{ owner: founder.firstName, text: 'Introduce Sofia Marin', dueDate: null }],
      }),
    },
    {
      cast: freightBuyer,
      person: {
        company: freightBuyer.company,
        email: freightBuyer.email,
        phone: freightBuyer.phone,
        createdAt: daysAgo(10, 9),
        updatedAt: daysAgo(10, 16),
      },
      meeting: {
        source: 'web_recorder',
        context: 'Pricing call',
        startedAt: daysAgo(10, 15),
        durationSeconds: 1900,
      },
      sentAt: daysAgo(10, 16),
      message: 'Thank you for the call, Farid! You will have the rate card soon.',
      recap: shortRecap({
        tldr: 'Farid wants to move his regular freight and asked for prices by lane.',
        theirIntent: { text: 'Ready to buy once the prices are clear.', tags: ['buying'] },
        myPromises: [{ text: 'Work out prices for three lanes', dueDate: addDaysToDate(today, 1) }],
        nextStep: { text: rateCard, dueDate: today },
      }),
    },
  ]
  for (const story of stories) addStory(state, daysAgo(240, 9), story)

  const reminderId = `rem_${freightBuyer.firstName.toLowerCase()}`
  const remindedAt = daysAgo(10, 16)
  state.reminders.set(reminderId, {
    id: reminderId,
    personId: freightBuyer.id,
    meetingId: freightBuyer.meetingId,
    text: rateCard,
    dueAt: nextStepDueAt(today, zone),
    status: 'scheduled',
    source: 'next_step',
    completedAt: null,
    createdAt: remindedAt,
    updatedAt: remindedAt,
  })
}

function addStory(state: MockState, addedAt: string, story: Story) {
  const { cast, sentAt } = story
  const person = samplePerson(addedAt, {
    id: cast.id,
    displayName: cast.displayName,
    lastContactAt: sentAt,
    ...story.person,
  })
  state.people.set(person.id, person)
  const meeting = sampleMeeting(person, {
    id: cast.meetingId,
    identityId: state.me.activeIdentityId,
    ...story.meeting,
  })
  const followupId = `fup_${person.id}`
  addSampleMeeting(state, {
    meeting,
    recap: sampleRecap(`rcp_${person.id}`, meeting.id, sentAt, story.recap),
    transcript: sampleTranscript(meeting, story.recap),
    followup: sampleFollowup({
      id: followupId,
      meetingId: meeting.id,
      personId: person.id,
      status: 'sent',
      whatsapp: whatsappDraft(person.phone, story.message),
      sent: { email: null, whatsapp: sentAt },
      createdAt: story.meeting.startedAt,
      updatedAt: sentAt,
    }),
  })
  addSampleEvent(state, 'evt_habits', {
    personId: person.id,
    kind: 'meeting_linked',
    occurredAt: story.meeting.startedAt,
    meetingId: meeting.id,
    details: { source: meeting.source, context: meeting.context ?? undefined },
  })
  addSampleEvent(state, 'evt_habits', {
    personId: person.id,
    kind: 'followup_sent',
    occurredAt: sentAt,
    meetingId: meeting.id,
    followupId,
    details: { channel: 'whatsapp' },
  })
}
