import { useLocalSearchParams } from 'expo-router'

import { api } from '@/foundations/api/functionReferences'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { meetingStatusWords } from '@/foundations/words/meetingWords'
import { meetingTitle } from '@/foundations/words/meetingTitle'
import { TitlePage } from '@/ui/screen/TitlePage'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'

export function RecapScreen() {
  const { meetingId } = useLocalSearchParams<{ meetingId: string }>()
  const detail = useOrvoRecord(
    api.recording.meetings.get,
    { meetingId, recapShape: 'v5' },
    'Meeting',
  )
  if (detail.data) {
    const { meeting } = detail.data
    return (
      <TitlePage title={meetingTitle(meeting, meeting.people)}>
        <AppText tone="muted">{meetingStatusWords(meeting.status)}</AppText>
      </TitlePage>
    )
  }
  if (detail.status === 'error')
    return <ErrorView error={detail.error} onRetry={() => void detail.reload()} />
  return <LoadingView label="Loading this meeting" />
}
