import { Platform } from 'react-native'

import type { MeetingKind, MeetingSource } from '@/foundations/api/meetingRecords'

import type { RecordingKind } from '../recorder/recorderState'
import type { MeetingDraft } from '../store/recordingStore'

/** What a screen has learnt about a conversation so far. */
export type MeetingDetails = {
  personId: string | null
  /** Only known for a person who was picked on this screen. */
  personName: string | null
  context: string
  /** The other side knows that this is recorded. */
  consentConfirmed: boolean
  identityId?: string
  kind?: MeetingKind
  calendarEventId?: string
}

export const emptyMeetingDetails: MeetingDetails = {
  personId: null,
  personName: null,
  context: '',
  consentConfirmed: false,
}

export function captureFor(mode: RecordingKind): MeetingSource {
  if (mode === 'debrief') return 'debrief'
  return Platform.OS === 'web' ? 'web_recorder' : 'in_person'
}

export function buildMeetingDraft(
  details: MeetingDetails,
  source: MeetingSource,
  startedAt: string,
): MeetingDraft {
  const { kind, identityId, personId, context, calendarEventId, consentConfirmed } = details
  return {
    source,
    ...(kind && { kind }),
    ...(identityId && { identityId }),
    personId,
    context: context.trim() || null,
    ...(calendarEventId && { calendarEventId }),
    startedAt,
    consentRecorded: source !== 'debrief' && consentConfirmed,
  }
}
