import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { useNow } from '@/foundations/time/useNow'
import { meetingTitle, titleCarriesContext } from '@/foundations/words/meetingTitle'
import { arrival } from '@/ui/focus/elements'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { meetingMetaLine } from './meetingMetaLine'
import { MeetingWith } from './MeetingWith'
import type { MeetingPeople } from './useMeetingPeople'
import { workflowIsSettled, WorkflowStatus } from './WorkflowStatus'

type MeetingHeaderProps = {
  detail: MeetingDetail
  zone: string
  /** Whom the meeting was with; null for a finished recap, which says it among its details. */
  people: MeetingPeople | null
  children?: ReactNode
}

export function MeetingHeader({ detail, zone, people, children }: MeetingHeaderProps) {
  const now = useNow()
  const { meeting } = detail
  return (
    <View style={styles.header}>
      <View style={styles.titles}>
        <AppText variant="title" accessibilityRole="header" {...arrival}>
          {meetingTitle(meeting, meeting.people)}
        </AppText>
        <AppText variant="small" tone="muted">
          {meetingMetaLine(meeting, zone, now)}
        </AppText>
      </View>
      {people ? <MeetingWith detail={detail} people={people} /> : null}
      {meeting.context && !titleCarriesContext(meeting) ? (
        <AppText variant="small" tone="muted">
          {meeting.context}
        </AppText>
      ) : null}
      {workflowIsSettled(detail) ? null : <WorkflowStatus detail={detail} />}
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  header: { gap: spacing.md },
  titles: { gap: spacing.xs },
})
