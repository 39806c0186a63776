import type { MeetingDetail, PersonSummary, Recap } from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { readInstant } from '@/foundations/time/readInstant'
import { ShareRecapSheet } from '@/meetings/handoff/ShareRecapSheet'
import { RecapNextStepSheet } from '@/meetings/sections/RecapNextStepSheet'

import { RecapVersions } from './rewrite/RecapVersions'
import type { RecapPage } from './useRecapPage'

export type OpenSheet =
  { kind: 'share' } | { kind: 'versions' } | { kind: 'nextStep'; person: PersonSummary }

type RecapSheetsProps = {
  page: RecapPage
  detail: MeetingDetail
  sheet: OpenSheet | null
  onClose: () => void
  onRestored: () => void
}

/** What opens over the recap. */
export function RecapSheets({ page, detail, sheet, onClose, onRestored }: RecapSheetsProps) {
  const { meetingId, recap, userZone } = page
  const { zone } = userZone
  if (sheet?.kind === 'nextStep') {
    return (
      <RecapNextStepSheet
        meetingId={meetingId}
        person={sheet.person}
        userZone={userZone}
        onClose={onClose}
      />
    )
  }
  if (!sheet || !recap) return null
  if (sheet.kind === 'versions') {
    return (
      <RecapVersions
        meetingId={meetingId}
        currentVersion={recap.version}
        zone={zone}
        onClose={onClose}
        onRestored={onRestored}
      />
    )
  }
  return (
    <ShareRecapSheet
      content={recap.content}
      meeting={detail.meeting}
      people={detail.meeting.people}
      on={meetingDay(detail, recap, zone)}
      today={page.today}
      bySpeaker={page.isBySpeaker}
      onClose={onClose}
    />
  )
}

/** The day that a shared recap is dated by. */
export const meetingDay = (
  { meeting }: Pick<MeetingDetail, 'meeting'>,
  recap: Pick<Recap, 'createdAt'>,
  zone: string,
): string | null =>
  readInstant('[recap] meeting time', () =>
    calendarDateInZone(meeting.startedAt ?? recap.createdAt, zone),
  )
