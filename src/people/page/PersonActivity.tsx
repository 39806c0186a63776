import { useRouter } from 'expo-router'
import { Fragment } from 'react'
import { StyleSheet, View } from 'react-native'

import type { PersonEvent } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { PagesResult } from '@/foundations/queries/useOrvoPages'
import { describeTimelineEvent, type TimelineRow } from '@/foundations/words/timelineWords'
import { ROW_TEXT_INSET } from '@/meetings/list/MeetingRow'
import { ListDivider, ListRow } from '@/ui/lists/ListRow'
import { useRecordRoutes } from '@/ui/navigation/recordRoutes'
import { FailureLine } from '@/ui/states/Failure'
import { DocSection } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import type { ColorKey } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { ROWS } from './PersonMeetings'
import { ShowEarlier } from './ShowEarlier'

// The meetings stand in a section of their own.
const TOLD_ELSEWHERE: readonly PersonEvent['kind'][] = ['meeting_linked', 'recap_ready']

type PersonActivityProps = { timeline: PagesResult<PersonEvent>; zone: string; now: Date }

/** What else happened between the two; nothing while there is nothing to tell. */
export function PersonActivity({ timeline, zone, now }: PersonActivityProps) {
  const { items, hasMore, loading, error, loadMore } = timeline
  const rows = items
    .filter(({ kind }) => !TOLD_ELSEWHERE.includes(kind))
    .map((event) => describeTimelineEvent(event, zone, now))
  const isEarlierLeft = hasMore || loading || error !== null
  if (rows.length === 0 && !isEarlierLeft) return null
  return (
    <DocSection label="Activity">
      <View style={ROWS}>
        {rows.map((row, index) => (
          <Fragment key={row.key}>
            {index > 0 ? <ListDivider inset={ROW_TEXT_INSET} /> : null}
            <ActivityRow row={row} />
          </Fragment>
        ))}
      </View>
      {error ? (
        <FailureLine>{`Could not load earlier activity. ${userMessageFor(error)}`}</FailureLine>
      ) : null}
      {isEarlierLeft ? <ShowEarlier what="activity" loading={loading} onPress={loadMore} /> : null}
    </DocSection>
  )
}

const TONES: Record<TimelineRow['tone'], ColorKey> = {
  orvo: 'orvo',
  brand: 'brandText',
  warn: 'warnText',
  bad: 'badText',
  neutral: 'muted',
}

function ActivityRow({ row }: { row: TimelineRow }) {
  const { title, detail, icon, tone, meetingId } = row
  const { colors } = useTheme()
  const router = useRouter()
  const routes = useRecordRoutes()
  const spoken = [title, detail].filter(Boolean).join(', ').replaceAll(' · ', ', ')
  return (
    <ListRow
      leading={
        <View style={styles.icon}>
          <Icon name={icon} size={16} color={colors[TONES[tone]]} />
        </View>
      }
      accessibilityRole="link"
      accessibilityLabel={`${spoken}. Opens the recap`}
      onPress={
        meetingId ? () => router.push({ pathname: routes.recap, params: { meetingId } }) : undefined
      }
    >
      <AppText variant="smallStrong" numberOfLines={2}>
        {title}
      </AppText>
      {detail ? (
        <AppText variant="small" tone="muted">
          {detail}
        </AppText>
      ) : null}
    </ListRow>
  )
}

const styles = StyleSheet.create({
  icon: { width: 20, alignItems: 'center', alignSelf: 'flex-start', marginTop: 2 },
})
