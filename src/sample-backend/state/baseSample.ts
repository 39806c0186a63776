import type { Meeting, Person } from '@/foundations/api/meetingRecords'
import { cardPageUrl } from '@/foundations/limits/publicAddresses'
import { calendarDateInZone, nextStepDueAt } from '@/foundations/time/calendarDates'

import { clone } from '../frame'
import type { NewPersonEvent } from '../frame'
import type { MockState } from './mockState'
import { ACCOUNT_HOLDER, SAMPLE_CAST } from './sampleCast'
import { draftFollowup, sampleRecapContent, sampleTranscript } from './sampleContent'
import {
  addSampleEvent,
  addSampleMeeting,
  emailDraft,
  sampleFollowup,
  sampleMeeting,
  samplePerson,
  sampleRecap,
  shortRecap,
  whatsappDraft,
} from './sampleRecords'
import { createSampleTime } from './sampleTime'
import type { SampleTime } from './sampleTime'

const BUSINESS_IDENTITY_ID = 'idn_kestu'
const MEETUP = 'KL Founders Meetup'
const THURSDAY = 4
const FRIDAY = 5

/** An account in use: four people, meetings in several states, a reminder and what led to all that. */
export function addBaseSample(state: MockState, now: number, zone: string): void {
  const time = createSampleTime(now, zone)
  const personalId = state.me.activeIdentityId
  addBusinessIdentity(state, personalId)
  const people = addPeople(state, time)
  addMeetupProspect(state, time, people.prospect)
  addFleetContact(state, time, people.fleet, personalId)
  addOutletOwner(state, time, people.outlet, personalId, zone)
  addUnfinishedMeetings(state, time, people, personalId)
  addTeamMeetings(state, time, zone)
  addTimeline(state, time)
  state.shareBackIdentities.set(people.fleet.id, [personalId])
  state.shareBackIdentities.set(people.sharedBack.id, [BUSINESS_IDENTITY_ID])
}

function addBusinessIdentity(state: MockState, personalId: string) {
  const identity = state.identities.get(personalId)
  const card = state.cards.get(personalId)
  if (!identity || !card) return
  const handle = `${card.handle}-kestu`
  state.identities.set(BUSINESS_IDENTITY_ID, {
    ...identity,
    id: BUSINESS_IDENTITY_ID,
    label: ACCOUNT_HOLDER.company,
    kind: 'business',
    company: ACCOUNT_HOLDER.company,
    isDefault: false,
  })
  state.cards.set(BUSINESS_IDENTITY_ID, {
    ...card,
    id: 'crd_kestu',
    identityId: BUSINESS_IDENTITY_ID,
    handle,
    url: cardPageUrl(handle),
  })
}

function addPeople(state: MockState, time: SampleTime) {
  const add = (given: Parameters<typeof samplePerson>[1]) => {
    const person = samplePerson(time.daysAgo(30, 9), given)
    state.people.set(person.id, person)
    return person
  }
  const { meetupProspect, fleetContact, outletOwner, sharedBackContact } = SAMPLE_CAST
  const sharedBackAt = time.daysAgo(1, 19)
  return {
    prospect: add({
      id: meetupProspect.id,
      displayName: meetupProspect.displayName,
      company: meetupProspect.company,
      role: meetupProspect.role,
      email: meetupProspect.email,
      phone: meetupProspect.phone,
      createdAt: time.daysAgo(0, 8),
      lastContactAt: time.daysAgo(0, 9),
    }),
    fleet: add({
      id: fleetContact.id,
      displayName: fleetContact.displayName,
      company: fleetContact.company,
      email: fleetContact.email,
      phone: fleetContact.phone,
      source: 'share_back',
      lastContactAt: time.daysAgo(2, 17),
    }),
    outlet: add({
      id: outletOwner.id,
      displayName: outletOwner.displayName,
      company: outletOwner.company,
      phone: outletOwner.phone,
      lastContactAt: time.daysAgo(12, 12),
    }),
    sharedBack: add({
      id: sharedBackContact.id,
      displayName: sharedBackContact.displayName,
      email: sharedBackContact.email,
      source: 'share_back',
      createdAt: sharedBackAt,
      updatedAt: sharedBackAt,
      lastContactAt: sharedBackAt,
    }),
  }
}

function addMeetupProspect(state: MockState, time: SampleTime, prospect: Person) {
  const { meetingId, firstName } = SAMPLE_CAST.meetupProspect
  const writtenAt = time.daysAgo(0, 10)
  const thursday = time.next(THURSDAY)
  const meeting = sampleMeeting(prospect, {
    id: meetingId,
    identityId: BUSINESS_IDENTITY_ID,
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

function addFleetContact(state: MockState, time: SampleTime, fleet: Person, identityId: string) {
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

function addOutletOwner(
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

const startingAt = (startedAt: string): Partial<Meeting> => ({
  startedAt,
  consentRecordedAt: startedAt,
  createdAt: startedAt,
  updatedAt: startedAt,
})

/** One recap that is still being written, one without its drafts, and one import without a person. */
function addUnfinishedMeetings(
  state: MockState,
  time: SampleTime,
  people: { prospect: Person; fleet: Person },
  identityId: string,
) {
  addSampleMeeting(state, {
    meeting: sampleMeeting(people.prospect, {
      id: 'mtg_pending',
      identityId,
      source: 'web_recorder',
      status: 'recapping',
      startedAt: time.daysAgo(1, 14),
      durationSeconds: 930,
      context: 'Video call',
      title: 'Questions about the pilot',
    }),
  })

  const fleetEntry = state.meetings.get(SAMPLE_CAST.fleetContact.meetingId)
  if (!fleetEntry?.recap) return
  const draftsAt = time.daysAgo(3, 15)
  const draftsPending: Meeting = {
    ...clone(fleetEntry.meeting),
    ...startingAt(draftsAt),
    id: 'mtg_drafts_pending',
    title: 'Depot walk-through',
  }
  const draftsRecap = {
    ...clone(fleetEntry.recap),
    id: 'rcp_drafts_pending',
    meetingId: draftsPending.id,
  }
  addSampleMeeting(state, {
    meeting: draftsPending,
    recap: draftsRecap,
    transcript: {
      ...sampleTranscript(draftsPending, draftsRecap.content, 'assumed'),
      id: 'trn_drafts_pending',
    },
    followup: sampleFollowup({
      id: 'fup_drafts_pending',
      meetingId: draftsPending.id,
      personId: people.fleet.id,
      status: 'pending',
      createdAt: draftsAt,
    }),
  })

  const unassigned: Meeting = {
    ...clone(fleetEntry.meeting),
    ...startingAt(time.daysAgo(0, 10)),
    id: 'mtg_unassigned',
    source: 'import',
    durationSeconds: 20,
    people: [],
    title: 'Voice memo',
  }
  const unassignedRecap = sampleRecap(
    'rcp_unassigned',
    unassigned.id,
    time.daysAgo(2, 16),
    shortRecap({
      tldr: 'Two people compare delivery times.',
      theirIntent: { text: 'Nothing was asked for.', tags: [] },
    }),
  )
  addSampleMeeting(state, {
    meeting: unassigned,
    recap: { ...unassignedRecap, promisesBySpeaker: true },
    transcript: sampleTranscript(unassigned, unassignedRecap.content, 'unknown'),
  })
}

function addTeamMeetings(state: MockState, time: SampleTime, zone: string) {
  const unassigned = state.meetings.get('mtg_unassigned')
  if (!unassigned) return
  const add = (meeting: Meeting, name: string, writtenAt: string) => {
    const content = sampleRecapContent(meeting, null, calendarDateInZone(writtenAt, zone))
    const followup = draftFollowup(`fup_${name}`, meeting, null, writtenAt)
    addSampleMeeting(state, {
      meeting,
      recap: sampleRecap(`rcp_${name}`, meeting.id, writtenAt, content),
      transcript: sampleTranscript(meeting, content),
      followup,
    })
    return followup
  }

  const team: Meeting = {
    ...clone(unassigned.meeting),
    id: 'mtg_team',
    kind: 'internal',
    title: 'Launch planning',
    source: 'in_person',
    durationSeconds: 900,
    context: null,
  }
  add(team, 'team', time.daysAgo(0, 10))

  const olderAt = time.daysAgo(6, 3)
  const older: Meeting = {
    ...clone(team),
    id: 'mtg_team_older',
    title: 'Weekly catch-up',
    startedAt: olderAt,
    createdAt: olderAt,
    durationSeconds: 1500,
  }
  add(older, 'team_older', olderAt).whatsapp = null
}

function addTimeline(state: MockState, time: SampleTime) {
  const { meetupProspect, fleetContact, outletOwner, sharedBackContact } = SAMPLE_CAST
  const add = (event: NewPersonEvent) => addSampleEvent(state, 'evt_seed', event)
  const linked = (personId: string, meetingId: string) => {
    const meeting = state.meetings.get(meetingId)?.meeting
    add({
      personId,
      kind: 'meeting_linked',
      occurredAt: meeting?.startedAt ?? time.now,
      meetingId,
      details: { source: meeting?.source, context: meeting?.context ?? undefined },
    })
  }
  const recapReady = (personId: string, meetingId: string, occurredAt: string) =>
    add({ personId, kind: 'recap_ready', occurredAt, meetingId, details: {} })

  const { id: prospectId, meetingId: prospectMeeting } = meetupProspect
  add({
    personId: prospectId,
    kind: 'person_created',
    occurredAt: time.daysAgo(0, 8),
    details: {},
  })
  linked(prospectId, prospectMeeting)
  recapReady(prospectId, prospectMeeting, time.daysAgo(0, 10))

  const { id: fleetId, meetingId: fleetMeeting } = fleetContact
  add({
    personId: fleetId,
    kind: 'share_back_received',
    occurredAt: time.daysAgo(30, 9),
    details: {},
  })
  linked(fleetId, fleetMeeting)
  recapReady(fleetId, fleetMeeting, time.daysAgo(2, 16))
  add({
    personId: fleetId,
    kind: 'followup_sent',
    occurredAt: time.daysAgo(2, 17),
    meetingId: fleetMeeting,
    followupId: state.meetings.get(fleetMeeting)?.followup?.id,
    details: { channel: 'email' },
  })

  const { id: ownerId, meetingId: ownerMeeting } = outletOwner
  linked(ownerId, ownerMeeting)
  recapReady(ownerId, ownerMeeting, time.daysAgo(12, 11))
  add({
    personId: ownerId,
    kind: 'followup_sent',
    occurredAt: time.daysAgo(12, 12),
    meetingId: ownerMeeting,
    followupId: state.meetings.get(ownerMeeting)?.followup?.id,
    details: { channel: 'whatsapp' },
  })
  for (const reminder of state.reminders.values()) {
    add({
      personId: ownerId,
      kind: 'reminder_created',
      occurredAt: reminder.createdAt,
      meetingId: ownerMeeting,
      reminderId: reminder.id,
      details: { text: reminder.text },
    })
  }

  add({
    personId: sharedBackContact.id,
    kind: 'share_back_received',
    occurredAt: time.daysAgo(1, 19),
    details: {},
  })
}
