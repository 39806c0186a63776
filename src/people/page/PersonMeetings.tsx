import { Fragment } from 'react'
import { View } from 'react-native'

import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { PagesResult } from '@/foundations/queries/useOrvoPages'
import { MeetingRow, ROW_TEXT_INSET } from '@/meetings/list/MeetingRow'
import { ListDivider } from '@/ui/lists/ListRow'
import { FailureLine } from '@/ui/states/Failure'
import { CountedSection } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { ShowEarlier } from './ShowEarlier'

type PersonMeetingsProps = { meetings: PagesResult<MeetingListItem>; zone: string; now: Date }

export function PersonMeetings({ meetings, zone, now }: PersonMeetingsProps) {
  const { first, items, hasMore, loading, error, loadMore } = meetings
  const failure = error ?? first.error
  const isEarlierLeft = hasMore || loading || failure !== null
  // Only the full number is worth telling.
  const count = first.data && !isEarlierLeft ? items.length : null
  return (
    <CountedSection label="Meetings" count={count} spoken={count?.toString()}>
      {first.status === 'loading' ? (
        <AppText variant="small" tone="muted">
          Loading meetings…
        </AppText>
      ) : null}
      {first.data && items.length === 0 && !isEarlierLeft ? (
        <AppText variant="small" tone="muted">
          No meetings yet. Record a conversation to start.
        </AppText>
      ) : null}
      {items.length > 0 ? (
        <View style={ROWS}>
          {items.map((meeting, index) => (
            <Fragment key={meeting.id}>
              {index > 0 ? <ListDivider inset={ROW_TEXT_INSET} /> : null}
              <MeetingRow meeting={meeting} zone={zone} now={now} withSummary />
            </Fragment>
          ))}
        </View>
      ) : null}
      {failure ? (
        <FailureLine>{`Could not load earlier meetings. ${userMessageFor(failure)}`}</FailureLine>
      ) : null}
      {isEarlierLeft ? (
        <ShowEarlier
          what="meetings"
          loading={loading}
          onPress={() => (first.error ? void first.reload() : loadMore())}
        />
      ) : null}
    </CountedSection>
  )
}

/** Brings the rows' icons, which stand inside a margin, in line with the text of the page. */
export const ROWS = { marginHorizontal: -spacing.md }
