import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ConversationRecap, PersonSummary } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useNow } from '@/foundations/time/useNow'
import type { UserZone } from '@/foundations/time/useUserZone'
import { deviceName } from '@/foundations/words/deviceWords'
import { dayOfInstant } from '@/meetings/recap/dayOfInstant'
import { ReminderOutcomeNote } from '@/people/nextStep/ReminderOutcomeNote'
import { planReminder, reminderSetLabel } from '@/reminders/planReminder'
import type { MeetingReminder } from '@/reminders/useMeetingReminder'
import { Button, type ButtonProps } from '@/ui/controls/Button'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { useRemindMe } from './useRemindMe'

export type ReminderActionProps = {
  meetingId: string
  /** The meeting's first person; null when it is linked to nobody. */
  person: PersonSummary | null
  nextStep: ConversationRecap['nextStep']
  userZone: UserZone
  /** The reminder that the meeting has already. */
  existing: MeetingReminder
  /** The next step in words; the button stands beside it. */
  line: ReactNode
}

const CLOCK_MS = 60_000

/** Lets the next step of a conversation ring on its day. */
export function ReminderAction(props: ReminderActionProps) {
  const { meetingId, person, nextStep, userZone, existing, line } = props
  const now = useNow(CLOCK_MS)
  const { reminder, outcome, creating, error, remind } = useRemindMe(existing.data)

  if (!person) {
    return (
      <View style={styles.stack}>
        {line}
        <AppText variant="small" tone="muted">
          Reminders need a person. This meeting is not linked to anyone yet.
        </AppText>
      </View>
    )
  }
  if (reminder) {
    const day = dayOfInstant(reminder.dueAt, userZone.zone, now, 'reminder.dueAt')
    return (
      <View style={styles.stack}>
        <View style={styles.row}>
          <View style={styles.line}>{line}</View>
          <ReminderSet>{reminderSetLabel(day)}</ReminderSet>
        </View>
        {outcome && outcome !== 'scheduled' ? <ReminderOutcomeNote outcome={outcome} /> : null}
      </View>
    )
  }
  if (existing.status === 'error') {
    return (
      <View style={styles.stack}>
        {line}
        <FailureNote>{`Could not check for a reminder. ${userMessageFor(existing.error)}`}</FailureNote>
        <Button
          label="Check reminders again"
          variant="ghost"
          block={false}
          onPress={() => void existing.reload()}
        />
      </View>
    )
  }
  const zoneIsLoading = userZone.fallback === 'loading'
  if (userZone.source !== 'user' && !zoneIsLoading) {
    return (
      <View style={styles.stack}>
        <LineAndButton line={line} label="Remind me" icon="bell" variant="tonal" disabled />
        <ZoneProblem userZone={userZone} />
      </View>
    )
  }

  const checking = existing.status === 'loading' || zoneIsLoading
  const plan = (at: Date) =>
    planReminder({ nextStep, personName: person.displayName, zone: userZone.zone, now: at })
  const setReminder = () => {
    const { text, dueAt, source } = plan(new Date())
    void remind({ text, dueAt, source, personId: person.id, meetingId })
  }
  return (
    <View style={styles.stack}>
      <LineAndButton
        line={line}
        label={checking ? 'Remind me' : `Remind me ${plan(now).dayLabel}`}
        icon="bell"
        variant="tonal"
        loading={checking || creating}
        accessibilityHint="Sets a reminder and a notification for the next step."
        onPress={setReminder}
      />
      {error ? (
        <FailureNote>{`Could not set the reminder. ${userMessageFor(error)}`}</FailureNote>
      ) : null}
    </View>
  )
}

/** Side by side, or the button below where the line would get too narrow. */
const LineAndButton = ({ line, ...button }: ButtonProps & { line: ReactNode }) => (
  <View style={styles.row}>
    <View style={styles.line}>{line}</View>
    <Button size="small" block={false} {...button} />
  </View>
)

/** Stands where the button stood, switched off but easy to read. */
function ReminderSet({ children }: { children: string }) {
  const { colors } = useTheme()
  return (
    <View
      accessible
      accessibilityRole="button"
      accessibilityState={{ disabled: true }}
      aria-disabled
      style={styles.set}
    >
      <Icon name="checkmark" size={15} color={colors.okText} fallback="✓" />
      <AppText variant="small" tone="inkSoft" style={styles.setLabel}>
        {children}
      </AppText>
    </View>
  )
}

function ZoneProblem({ userZone }: { userZone: UserZone }) {
  if (userZone.fallback !== 'error') {
    return (
      <FailureNote>
        {`Your account's time zone is not one this ${deviceName()} knows, so Orvo cannot set the reminder time.`}
      </FailureNote>
    )
  }
  return (
    <>
      <FailureNote>
        {`Could not load your time zone, so Orvo cannot set the reminder time. ${userMessageFor(userZone.me.error)}`}
      </FailureNote>
      <Button
        label="Try again"
        variant="ghost"
        block={false}
        onPress={() => void userZone.reload()}
      />
    </>
  )
}

const styles = StyleSheet.create({
  stack: { gap: spacing.sm },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  set: { flexDirection: 'row', alignItems: 'center', gap: 6, flexShrink: 1 },
  setLabel: { flexShrink: 1 },
  line: { flexGrow: 1, flexShrink: 1, flexBasis: 128 },
})
