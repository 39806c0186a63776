import type { MeetingDetail, PersonSummary, Recap } from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { readInstant } from '@/foundations/time/readInstant'
import type { UserZone } from '@/foundations/time/useUserZone'
import { ShareRecapSheet } from '@/meetings/handoff/ShareRecapSheet'
import { RecapNextStepSheet } from '@/meetings/sections/RecapNextStepSheet'
import { recapIsBySpeaker } from '@/meetings/transcript/speakers/speakerRules'

import { RecapVersions } from './rewrite/RecapVersions'
import { shownRecap } from './shownRecap'

export type OpenSheet =
  { kind: 'share' } | { kind: 'versions' } | { kind: 'nextStep'; person: PersonSummary }

type RecapSheetsProps = {
  detail: MeetingDetail
  userZone: UserZone
  today: string
  sheet: OpenSheet | null
  onClose: () => void
  onRestored: () => void
}

/** What opens over the recap. */
export function RecapSheets({ detail, sheet, userZone, onClose, ...rest }: RecapSheetsProps) {
  const { meeting } = detail
  const { zone } = userZone
  const recap = shownRecap(detail)
  if (sheet?.kind === 'nextStep') {
    return (
      <RecapNextStepSheet
        meetingId={meeting.id}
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
        meetingId={meeting.id}
        currentVersion={recap.version}
        zone={zone}
        onClose={onClose}
        onRestored={rest.onRestored}
      />
    )
  }
  return (
    <ShareRecapSheet
      content={recap.content}
      meeting={meeting}
      people={meeting.people}
      on={meetingDay(detail, recap, zone)}
      today={rest.today}
      bySpeaker={recapIsBySpeaker(recap)}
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
