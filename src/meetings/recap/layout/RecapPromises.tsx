import { StyleSheet, View } from 'react-native'

import type { ConversationRecap, Meeting, PersonSummary } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import type { UserZone } from '@/foundations/time/useUserZone'
import { RecapActions } from '@/meetings/sections/RecapActions'
import { ReminderAction } from '@/meetings/sections/ReminderAction'
import { SetOneButton } from '@/meetings/sections/SetOneButton'
import type { MeetingReminder } from '@/reminders/useMeetingReminder'
import { Button } from '@/ui/controls/Button'
import { FailureLine } from '@/ui/states/Failure'
import { spacing } from '@/ui/theme/tokens'

import type { PromisesOfRecap } from '../usePromisesOfRecap'

export type RecapPromisesProps = {
  meeting: Meeting
  content: ConversationRecap
  promises: PromisesOfRecap
  reminder: MeetingReminder
  userZone: UserZone
  today: string
  onSetNextStep: (person: PersonSummary) => void
}

/** The next step with its reminder, then who promised what. */
export function RecapPromises({ meeting, content, promises, ...rest }: RecapPromisesProps) {
  const { reminder, userZone, today, onSetNextStep } = rest
  const { shown, bySpeaker, theirName, query } = promises
  const person = meeting.people[0] ?? null
  const hasNoReminder = reminder.status === 'success' && !reminder.data
  return (
    <RecapActions
      content={content}
      today={today}
      promises={shown ?? undefined}
      updateTick={promises.updateTick}
      theirName={theirName}
      bySpeaker={bySpeaker}
      promisesNote={
        query.status === 'error' && !bySpeaker ? (
          <TicksNotLoaded error={query.error} onRetry={() => void query.reload()} />
        ) : null
      }
      setOne={
        person && !content.nextStep && hasNoReminder ? (
          <SetOneButton person={person} onPress={() => onSetNextStep(person)} />
        ) : null
      }
      reminder={(line) => (
        <ReminderAction
          meetingId={meeting.id}
          person={person}
          nextStep={content.nextStep}
          userZone={userZone}
          existing={reminder}
          line={line}
        />
      )}
    />
  )
}

const TicksNotLoaded = ({ error, onRetry }: { error: unknown; onRetry: () => void }) => (
  <View style={styles.note}>
    <FailureLine>
      {`Could not load the ticks for these promises. ${userMessageFor(error)}`}
    </FailureLine>
    <Button
      label="Try again"
      variant="ghost"
      block={false}
      accessibilityLabel="Load the promise ticks again"
      onPress={onRetry}
    />
  </View>
)

const styles = StyleSheet.create({ note: { gap: spacing.xs, marginTop: spacing.xs } })
