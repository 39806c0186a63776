import { api } from '@/foundations/api/functionReferences'
import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { useNow } from '@/foundations/time/useNow'
import { useUserZone } from '@/foundations/time/useUserZone'
import { meetingStatusWords } from '@/foundations/words/meetingWords'
import { meetingTitle } from '@/foundations/words/meetingTitle'
import { TitlePage } from '@/ui/screen/TitlePage'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'

import { KeptRecording } from '@/meetings/transcript/KeptRecording'

/** What the recap's address says, as texts. */
export type RecapScreenProps = {
  meetingId: string
  /** The transcript opens on this line. */
  line?: string
  /** The learned fact whose quote stands out on that line. */
  fact?: string
  /** "limit" when the recording stopped at its maximum length. */
  stopped?: string
  tab?: string
}

export function RecapScreen({ meetingId }: RecapScreenProps) {
  const detail = useOrvoRecord(
    api.recording.meetings.get,
    { meetingId, recapShape: 'v5' },
    'Meeting',
  )
  if (detail.data) return <Recap detail={detail.data} />
  if (detail.status === 'error')
    return <ErrorView error={detail.error} onRetry={() => void detail.reload()} />
  return <LoadingView label="Loading this meeting" />
}

function Recap({ detail: { meeting, audio } }: { detail: MeetingDetail }) {
  const { zone } = useUserZone()
  const today = calendarDateInZone(useNow().toISOString(), zone)
  return (
    <TitlePage title={meetingTitle(meeting, meeting.people)}>
      <AppText tone="muted">{meetingStatusWords(meeting.status)}</AppText>
      <KeptRecording
        key={meeting.id}
        meetingId={meeting.id}
        audio={audio}
        zone={zone}
        today={today}
      />
    </TitlePage>
  )
}
