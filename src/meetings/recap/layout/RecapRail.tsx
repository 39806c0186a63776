import { StyleSheet, View } from 'react-native'

import type { MeetingDetail, Recap } from '@/foundations/api/meetingRecords'
import { FollowupSection, type FollowupSectionProps } from '@/meetings/drafts/FollowupSection'
import { copyPromisesText } from '@/meetings/handoff/recapCopies'
import { ActionItemList } from '@/meetings/sections/actionItems/ActionItemList'
import { openCount as openItemCount } from '@/meetings/sections/actionItems/actionItems'
import { CopyButton } from '@/ui/handoff/CopyButton'
import { DocSection } from '@/ui/states/Section'
import { spacing } from '@/ui/theme/tokens'

import { MeetingDetails } from '../header/MeetingDetails'
import type { MeetingPeople } from '../header/useMeetingPeople'
import type { RecapRewrites } from '../rewrite/useRecapRewrites'
import { WriteAgain, WriteAgainForm } from '../rewrite/WriteAgain'
import { RecapPromises, type RecapPromisesProps } from './RecapPromises'

type RecapRailProps = Omit<RecapPromisesProps, 'meeting' | 'content'> & {
  detail: MeetingDetail
  recap: Recap
  followup: Pick<FollowupSectionProps, 'query' | 'timedOut' | 'expandedDrafts' | 'onToggleDraft'>
  rewrites: RecapRewrites
  people: MeetingPeople
}

/** What comes after the conversation: the follow-up, who does what, and the plain facts. */
export function RecapRail(rail: RecapRailProps) {
  const { detail, recap, followup, rewrites, people, ...actions } = rail
  const { promises, userZone, today } = actions
  const { content } = recap
  const { meeting } = detail
  const isTeam = content.kind === 'internal'
  const isUnsent = detail.followup?.status === 'ready'
  const openCount = isTeam ? openItemCount(content.actionItems) : promises.openCount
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
          team={isTeam}
          meetingId={meeting.id}
          // Until a change has arrived, nobody is known to be the one written to.
          people={people.state.status === 'running' ? [] : meeting.people}
          summary={detail.followup}
          zone={userZone.zone}
          {...followup}
        />
        {rewrites.place === 'drafts' ? <WriteAgainForm rewrites={rewrites} /> : null}
        {rewrites.place === null ? (
          <WriteAgain link onOpen={() => rewrites.openForm('drafts')} />
        ) : null}
      </DocSection>
      <DocSection
        label={isTeam ? 'Actions' : 'Promises'}
        count={openCount}
        spoken={openCount > 0 ? `${openCount} open` : undefined}
        measure={false}
        tools={
          !isTeam && promises.shown ? (
            <CopyButton
              what="promises"
              text={() =>
                copyPromisesText(
                  content,
                  promises.shown!,
                  today,
                  promises.theirName,
                  promises.bySpeaker,
                )
              }
            />
          ) : null
        }
      >
        {isTeam ? (
          <ActionItemList
            meetingId={meeting.id}
            recap={recap}
            user={user?.displayName ? user : null}
            people={meeting.people}
            today={today}
          />
        ) : (
          <RecapPromises meeting={meeting} content={content} {...actions} />
        )}
      </DocSection>
      <DocSection label="Details" measure={false}>
        <MeetingDetails detail={detail} zone={userZone.zone} people={people} />
      </DocSection>
    </View>
  )
}

const styles = StyleSheet.create({ rail: { gap: spacing.xxl } })
