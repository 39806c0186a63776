import { StyleSheet, View } from 'react-native'

import { CopyButton } from '@/meetings/handoff/CopyButton'
import { FollowupSection } from '@/meetings/handoff/FollowupSection'
import { copyPromisesText } from '@/meetings/handoff/recapCopies'
import { ActionItemList } from '@/meetings/sections/actionItems/ActionItemList'
import { openCount as openItemCount } from '@/meetings/sections/actionItems/actionItems'
import { DocSection } from '@/ui/states/Section'
import { spacing } from '@/ui/theme/tokens'

import { MeetingDetails } from '../header/MeetingDetails'
import { WriteAgainForm, WriteAgainLink } from '../rewrite/WriteAgain'
import type { FinishedRecapProps } from './FinishedRecap'
import { openPromiseCount } from './openPromiseCount'
import { RecapPromises } from './RecapPromises'

/** What comes after the conversation: the follow-up, who does what, and the plain facts. */
export function RecapRail(finished: FinishedRecapProps) {
  const { page, detail, recap } = finished
  const { meetingId, today, userZone, rewrites, conversation, promises } = page
  const { content } = recap
  const { meeting, followup } = detail
  const isUnsent = followup?.status === 'ready'
  const openCount =
    content.kind === 'internal' ? openItemCount(content.actionItems) : openPromiseCount(page)
  const user = userZone.me.data?.user

  return (
    <View style={styles.rail}>
      <DocSection
        label="Follow-up"
        dot={isUnsent}
        spoken={isUnsent ? 'not sent yet' : undefined}
        measure={false}
      >
        <FollowupSection
          compact
          team={!conversation}
          meetingId={meetingId}
          people={meeting.people}
          summary={followup}
          query={page.records.followup}
          zone={userZone.zone}
          timedOut={page.isTakingLong}
          expandedDrafts={page.drafts.expanded}
          onToggleDraft={page.drafts.toggle}
        />
        {rewrites.place === 'drafts' ? <WriteAgainForm rewrites={rewrites} /> : null}
        {rewrites.place === null ? (
          <WriteAgainLink onPress={() => rewrites.openForm('drafts')} />
        ) : null}
      </DocSection>
      <DocSection
        label={conversation ? 'Promises' : 'Actions'}
        count={openCount}
        spoken={openCount > 0 ? `${openCount} open` : undefined}
        measure={false}
        tools={
          conversation && promises ? (
            <CopyButton
              what="promises"
              text={() =>
                copyPromisesText(conversation, promises, today, page.theirName, page.isBySpeaker)
              }
            />
          ) : null
        }
      >
        {content.kind === 'internal' ? (
          <ActionItemList
            meetingId={meetingId}
            recap={recap}
            user={user?.displayName ? user : null}
            people={meeting.people}
            today={today}
          />
        ) : (
          <RecapPromises {...finished} content={content} />
        )}
      </DocSection>
      <DocSection label="Details" measure={false}>
        <MeetingDetails detail={detail} zone={userZone.zone} people={page.people} />
      </DocSection>
    </View>
  )
}

const styles = StyleSheet.create({ rail: { gap: spacing.xxl } })
