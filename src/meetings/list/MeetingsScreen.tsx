import { api } from '@/foundations/api/functionReferences'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'
import { relativeDayInZone, timeInZone } from '@/foundations/time/calendarDates'
import { useNow } from '@/foundations/time/useNow'
import { useUserZone } from '@/foundations/time/useUserZone'
import { meetingStatusWords } from '@/foundations/words/meetingWords'
import { meetingTitle } from '@/foundations/words/meetingTitle'
import { PendingUploadsBanner } from '@/recording/upload/PendingUploadsBanner'
import { ListRow } from '@/ui/lists/ListRow'
import { PagedList } from '@/ui/lists/PagedList'
import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { ListHeaderRight } from '@/ui/navigation/ListHeaderRight'
import { RecordFab } from '@/ui/navigation/RecordFab'
import { useOpenRecord } from '@/ui/navigation/recordRoutes'
import { useSplitPane } from '@/ui/navigation/splitPane'
import { sameRecord } from '@/ui/navigation/records'
import { AppText } from '@/ui/text/AppText'

export function MeetingsScreen() {
  const meetings = useOrvoPages(api.recording.meetings.list, {})
  const { zone } = useUserZone()
  const now = useNow()
  const open = useOpenRecord()
  const { record } = useSplitPane()
  return (
    <>
      <ListHeaderRight render={renderHeaderAccount} />
      <PagedList pages={meetings} notices={<PendingUploadsBanner />} empty="No meetings yet">
        {(meeting) => {
          const title = meetingTitle(meeting, meeting.people)
          const when = meeting.startedAt ?? meeting.createdAt
          return (
            <ListRow
              key={meeting.id}
              accessibilityLabel={`Open the recap of ${title}`}
              current={sameRecord(record, { kind: 'recap', id: meeting.id })}
              onPress={() => open({ kind: 'recap', id: meeting.id })}
            >
              <AppText variant="bodyStrong" numberOfLines={1}>
                {title}
              </AppText>
              <AppText variant="small" tone="muted" numberOfLines={1}>
                {[
                  relativeDayInZone(when, zone, now),
                  timeInZone(when, zone),
                  ...(meeting.status === 'ready' ? [] : [meetingStatusWords(meeting.status)]),
                ].join(' · ')}
              </AppText>
            </ListRow>
          )
        }}
      </PagedList>
      <RecordFab />
    </>
  )
}
