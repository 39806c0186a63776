import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { relativeDayInZone, timeInZone } from '@/foundations/time/calendarDates'
import { capitalised } from '@/foundations/words/capitalised'
import { meetingTitle } from '@/foundations/words/meetingTitle'
import {
  formatMeetingDuration,
  meetingSourceLabel,
  meetingStatusWords,
} from '@/foundations/words/meetingWords'
import type { ChipTone } from '@/ui/controls/Chip'

import { readMeetingTime } from './readMeetingTime'

export type MeetingRowWords = {
  zone: string
  now: Date
  showPeople?: boolean
  identityLabel?: string | null
}
export type MeetingRowLook = MeetingRowWords & {
  /** A heading above the row names its day. */
  grouped?: boolean
  withSummary?: boolean
}

/** What a row shows. */
export function meetingRowParts(meeting: MeetingListItem, look: MeetingRowLook) {
  const { zone, now, grouped = false, withSummary = false, identityLabel } = look
  const identity = meetingRowStatus(meeting) ? null : identityLabel
  return {
    title: meetingTitle(meeting, meeting.people),
    when: grouped ? startTime(meeting, zone) : startDayAndTime(meeting, zone, now),
    detail:
      (withSummary && summaryOf(meeting)) ||
      joined(formatMeetingDuration(meeting.durationSeconds), peopleLine(meeting, look)) ||
      meetingSourceLabel(meeting.source),
    tag: joined(isTeam(meeting) && 'Team', identity),
  }
}

/** All there is to say about a meeting, for people who listen to the list. */
export function meetingRowLines(meeting: MeetingListItem, words: MeetingRowWords) {
  return {
    title: meetingTitle(meeting, meeting.people),
    summary: summaryOf(meeting),
    meta:
      joined(
        meetingRowSubtitle(meeting, words.zone, words.now),
        peopleLine(meeting, words),
        words.identityLabel,
      ) ?? '',
  }
}

export const meetingRowSubtitle = (meeting: MeetingListItem, zone: string, now: Date): string =>
  joined(
    meetingSourceLabel(meeting.source),
    startDayAndTime(meeting, zone, now),
    formatMeetingDuration(meeting.durationSeconds),
  ) ?? ''

export function meetingRowStatus({
  status,
}: MeetingListItem): { label: string; tone: ChipTone } | null {
  switch (status) {
    case 'ready':
      return null
    case 'failed':
      return { label: 'Failed', tone: 'bad' }
    default: {
      const tone = status === 'awaiting_upload' ? 'neutral' : 'warn'
      return { label: capitalised(meetingStatusWords(status)), tone }
    }
  }
}

export function spokenMeetingRow(meeting: MeetingListItem, words: MeetingRowWords): string {
  const { title, summary, meta } = meetingRowLines(meeting, words)
  const pieces = [title, summary, meta.replaceAll(' · ', ', '), meetingRowStatus(meeting)?.label]
  return [...pieces, isTeam(meeting) && 'Team'].filter(Boolean).join(', ')
}

const isTeam = (meeting: MeetingListItem) => meeting.kind === 'internal'

const summaryOf = (meeting: MeetingListItem) => meeting.summaryLine?.trim() || null

function peopleLine(meeting: MeetingListItem, { showPeople = false }: MeetingRowWords) {
  if (!showPeople || isTeam(meeting)) return null
  if (meeting.people.length === 0) return 'No one yet'
  // A title made for the meeting names them already.
  return meeting.title?.trim()
    ? meeting.people.map(({ displayName }) => displayName).join(', ')
    : null
}

const startTime = ({ startedAt }: MeetingListItem, zone: string) =>
  startedAt && readMeetingTime(startedAt, (instant) => timeInZone(instant, zone))

const startDayAndTime = ({ startedAt }: MeetingListItem, zone: string, now: Date) =>
  startedAt &&
  readMeetingTime(
    startedAt,
    (instant) =>
      `${capitalised(relativeDayInZone(instant, zone, now))} ${timeInZone(instant, zone)}`,
  )

const joined = (...pieces: (string | false | null | undefined)[]): string | null =>
  pieces.filter(Boolean).join(' · ') || null
