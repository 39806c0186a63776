import type { Person } from '@/foundations/api/meetingRecords'
import { nextStepDueAt } from '@/foundations/time/calendarDates'

import type { MockState } from './mockState'
import { ACCOUNT_HOLDER, SAMPLE_CAST } from './sampleCast'
import { sampleTranscript } from './sampleContent'
import {
  addSampleMeeting,
  emailDraft,
  sampleFollowup,
  sampleMeeting,
  sampleRecap,
  shortRecap,
  whatsappDraft,
} from './sampleRecords'
import type { SampleTime } from './sampleTime'

const MEETUP = 'KL Founders Meetup'
const THURSDAY = 4
const FRIDAY = 5

export function addMeetupProspect(
  state: MockState,
  time: SampleTime,
  prospect: Person,
  identityId: string,
) {
  const { meetingId, firstName } = SAMPLE_CAST.meetupProspect
  const writtenAt = time.daysAgo(0, 10)
  const thursday = time.next(THURSDAY)
  const meeting = sampleMeeting(prospect, {
    id: meetingId,
    identityId,
    source: 'in_person',
    startedAt: time.daysAgo(0, 9),
    durationSeconds: 761,
    context: MEETUP,
  })
  const recap = sampleRecap(`rcp_${firstName.toLowerCase()}`, meetingId, writtenAt, {
    ...shortRecap({
      tldr: 'Lena wants sales calls to reach her whole team, and asked for a demo.',
      theirIntent: {
        text: 'Looking for a better handover after sales calls.',
        tags: ['buying', 'wants demo'],
      },
    }),
    myPromises: [
      { text: 'Send Lena the pilot pricing', dueDate: thursday },
      { text: 'Share two customer references', dueDate: null },
    ],
    nextStep: { text: 'Demo', dueDate: thursday },
    keyPoints: ['Forty calls a week', 'Notes get lost', 'Everybody works on the phone'],
  })
  addSampleMeeting(state, {
    meeting,
    recap,
    transcript: sampleTranscript(meeting, recap.content),
    followup: sampleFollowup({
      id: `fup_${firstName.toLowerCase()}`,
      meetingId,
      personId: prospect.id,
      status: 'ready',
      createdAt: writtenAt,
      email: emailDraft(
        prospect.email,
        `After the ${MEETUP}`,
        `Hi ${firstName},\n\nIt was good to meet you at the ${MEETUP}. I will send you the pilot pricing and share two customer references.\n\nBest,\n${ACCOUNT_HOLDER.firstName}`,
      ),
      whatsapp: whatsappDraft(
        prospect.phone,
        `Hi ${firstName}! Good to meet you at the ${MEETUP}. The pilot pricing and two customer references are on their way.`,
      ),
    }),
  })
}

export function addFleetContact(
  state: MockState,
  time: SampleTime,
  fleet: Person,
  identityId: string,
) {
  const { meetingId, firstName } = SAMPLE_CAST.fleetContact
  const writtenAt = time.daysAgo(2, 16)
  const sentAt = time.daysAgo(2, 17)
  const meeting = sampleMeeting(fleet, {
    id: meetingId,
    identityId,
    source: 'web_recorder',
    startedAt: time.daysAgo(2, 15),
    durationSeconds: 1820,
    context: 'Intro call',
  })
  const recap = sampleRecap(`rcp_${firstName.toLowerCase()}`, meetingId, writtenAt, {
    ...shortRecap({
      tldr: 'Northline loses repair details in phone calls and would try one depot first.',
      theirIntent: { text: 'Comparing ways to keep track of driver calls.', tags: ['exploring'] },
    }),
    myPromises: [{ text: 'Write up how other fleets sort their calls', dueDate: null }],
    theirPromises: [
      { owner: firstName, text: 'Send last month’s call list', dueDate: time.inDays(2) },
      { owner: 'Speaker 2', text: 'Check what a missed repair costs', dueDate: null },
    ],
    decisions: ['Begin with one depot'],
    openQuestions: ['Which depot goes first?', 'Who owns it at Northline?'],
    keyPoints: [
      'Fleet: three hundred vans in four depots',
      'Today: drivers report problems by phone',
      'Cost: nobody knows what a missed repair costs',
      'The depot leads write the notes',
    ],
  })
  addSampleMeeting(state, {
    meeting,
    recap,
    transcript: sampleTranscript(meeting, recap.content),
    followup: sampleFollowup({
      id: `fup_${firstName.toLowerCase()}`,
      meetingId,
      personId: fleet.id,
      status: 'sent',
      createdAt: writtenAt,
      updatedAt: sentAt,
      sent: { email: sentAt, whatsapp: null },
      email: emailDraft(
        fleet.email,
        'Our call',
        `Hi ${firstName},\n\nThank you for the call. I will write up how other fleets sort theirs.\n\nBest,\n${ACCOUNT_HOLDER.firstName}`,
      ),
      whatsapp: whatsappDraft(
        fleet.phone,
        `Hi ${firstName}! Thank you for the call, my notes on other fleets will follow.`,
      ),
    }),
  })
}

export function addOutletOwner(
  state: MockState,
  time: SampleTime,
  owner: Person,
  identityId: string,
  zone: string,
) {
  const { meetingId, firstName } = SAMPLE_CAST.outletOwner
  const writtenAt = time.daysAgo(12, 11)
  const sentAt = time.daysAgo(12, 12)
  const friday = time.next(FRIDAY)
  const meeting = sampleMeeting(owner, {
    id: meetingId,
    identityId,
    source: 'debrief',
    startedAt: time.daysAgo(12, 10),
    durationSeconds: 58,
    context: 'Bangsar',
  })
  const recap = sampleRecap(
    `rcp_${firstName.toLowerCase()}`,
    meetingId,
    writtenAt,
    shortRecap({
      tldr: 'Aisha opens her second outlet next month and wants nothing new before that.',
      theirIntent: { text: 'Interested, but busy until the opening.', tags: ['not yet'] },
      nextStep: { text: 'Check in', dueDate: friday },
    }),
  )
  addSampleMeeting(state, {
    meeting,
    recap,
    transcript: sampleTranscript(meeting, recap.content),
    followup: sampleFollowup({
      id: `fup_${firstName.toLowerCase()}`,
      meetingId,
      personId: owner.id,
      status: 'sent',
      createdAt: writtenAt,
      updatedAt: sentAt,
      sent: { email: null, whatsapp: sentAt },
      whatsapp: whatsappDraft(
        owner.phone,
        `Hi ${firstName}! Good luck with the new outlet, I will ask again after the opening.`,
      ),
    }),
  })
  const reminderId = `rem_${firstName.toLowerCase()}`
  state.reminders.set(reminderId, {
    id: reminderId,
    personId: owner.id,
    meetingId,
    text: 'Check in with Aisha',
    dueAt: nextStepDueAt(friday, zone),
    status: 'scheduled',
    source: 'next_step',
    completedAt: null,
    createdAt: sentAt,
    updatedAt: sentAt,
  })
}
