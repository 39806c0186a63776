import { cardPageUrl } from '@/foundations/limits/publicAddresses'

import type { NewPersonEvent } from '../frame'
import type { MockState } from './mockState'
import { ACCOUNT_HOLDER, SAMPLE_CAST } from './sampleCast'
import { addFleetContact, addMeetupProspect, addOutletOwner } from './sampleConversations'
import { addSampleEvent, samplePerson } from './sampleRecords'
import { addTeamMeetings, addUnfinishedMeetings } from './sampleSpecialMeetings'
import { createSampleTime } from './sampleTime'
import type { SampleTime } from './sampleTime'

const BUSINESS_IDENTITY_ID = 'idn_kestu'

/** An account in use: four people, meetings in several states, a reminder and what led to all that. */
export function addBaseSample(state: MockState, now: number, zone: string): void {
  const time = createSampleTime(now, zone)
  const personalId = state.me.activeIdentityId
  addBusinessIdentity(state, personalId)
  const people = addPeople(state, time)
  addMeetupProspect(state, time, people.prospect, BUSINESS_IDENTITY_ID)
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
