import type { Meeting, Person } from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'

import { clone } from '../frame'
import type { MockState } from './mockState'
import { SAMPLE_CAST } from './sampleCast'
import {
  draftFollowup,
  isInternalRecap,
  sampleRecapContent,
  sampleTranscript,
} from './sampleContent'
import {
  addSampleMeeting,
  sampleFollowup,
  sampleMeeting,
  sampleRecap,
  shortRecap,
} from './sampleRecords'
import type { SampleTime } from './sampleTime'

const startingAt = (startedAt: string): Partial<Meeting> => ({
  startedAt,
  consentRecordedAt: startedAt,
  createdAt: startedAt,
  updatedAt: startedAt,
})

/** One recap that is still being written, one without its drafts, and one import without a person. */
export function addUnfinishedMeetings(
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
  if (!isInternalRecap(draftsRecap.content)) {
    // Promises of its own: those of the call stand on the person's page already.
    draftsRecap.content.myPromises = [{ text: 'Sketch how the first depot begins', dueDate: null }]
    draftsRecap.content.theirPromises = [
      { owner: people.fleet.displayName, text: 'Ask the depot leads for a morning', dueDate: null },
    ]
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

export function addTeamMeetings(state: MockState, time: SampleTime, zone: string) {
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
