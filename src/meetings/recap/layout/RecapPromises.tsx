import { StyleSheet, View } from 'react-native'

import type { ConversationRecap } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { RecapBoxes } from '@/meetings/sections/RecapBoxes'
import { ReminderAction } from '@/meetings/sections/ReminderAction'
import { SetOneButton } from '@/meetings/sections/SetOneButton'
import { Button } from '@/ui/controls/Button'
import { FailureLine } from '@/ui/states/Failure'
import { spacing } from '@/ui/theme/tokens'

import type { FinishedRecapProps } from './FinishedRecap'

type RecapPromisesProps = FinishedRecapProps & { content: ConversationRecap }

/** The next step with its reminder, then who promised what. */
export function RecapPromises({ page, detail, content, onSetNextStep }: RecapPromisesProps) {
  const { meetingId, records, userZone, isBySpeaker } = page
  const person = detail.meeting.people[0] ?? null
  const hasNoReminder = records.reminder.status === 'success' && !records.reminder.data
  return (
    <RecapBoxes
      part="actions"
      content={content}
      today={page.today}
      promises={page.promises ?? undefined}
      updateTick={page.ticks.updateTick}
      theirName={page.theirName}
      bySpeaker={isBySpeaker}
      promisesNote={
        records.promises.status === 'error' && !isBySpeaker ? (
          <TicksNotLoaded
            error={records.promises.error}
            onRetry={() => void records.promises.reload()}
          />
        ) : null
      }
      setOne={
        person && !content.nextStep && hasNoReminder ? (
          <SetOneButton person={person} onPress={() => onSetNextStep(person)} />
        ) : null
      }
      reminder={(line) => (
        <ReminderAction
          meetingId={meetingId}
          person={person}
          nextStep={content.nextStep}
          userZone={userZone}
          existing={records.reminder}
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
