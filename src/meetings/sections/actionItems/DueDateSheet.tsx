import { StyleSheet, View } from 'react-native'

import { addDaysToDate } from '@/foundations/time/calendarDates'
import { describeDueDate } from '@/foundations/words/nextStepWords'
import { Button } from '@/ui/controls/Button'
import { ChoiceChip } from '@/ui/controls/ChoiceChip'
import { MonthCalendar } from '@/ui/forms/MonthCalendar'
import { FormSheet } from '@/ui/sheet/FormSheet'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

export type DueDateSheetProps = {
  task: string
  dueDate: string | null
  today: string
  /** Called after `onClose`; null takes the date away. */
  onChoose: (dueDate: string | null) => void
  onClose: () => void
}

const DAYS_AHEAD = 366
const SOON = [
  { label: 'Today', days: 0 },
  { label: 'Tomorrow', days: 1 },
  { label: 'In a week', days: 7 },
]

/** The day by which an action item should be done. */
export function DueDateSheet({ task, dueDate, today, onChoose, onClose }: DueDateSheetProps) {
  const choose = (date: string | null) => {
    onClose()
    onChoose(date)
  }
  return (
    <FormSheet label="Due date" onClose={onClose}>
      <View style={styles.head}>
        <AppText variant="heading" accessibilityRole="header">
          Due date
        </AppText>
        <AppText variant="small" tone="muted" numberOfLines={2}>
          {task}
        </AppText>
      </View>
      <View style={styles.chips}>
        {SOON.map(({ label, days }) => {
          const date = addDaysToDate(today, days)
          return (
            <ChoiceChip
              key={label}
              label={label}
              accessibilityLabel={`${label}, ${describeDueDate(date, today)}`}
              selected={dueDate === date}
              onPress={() => choose(date)}
            />
          )
        })}
      </View>
      <MonthCalendar
        today={today}
        selected={dueDate}
        first={today}
        last={addDaysToDate(today, DAYS_AHEAD)}
        onSelect={choose}
      />
      <AppText variant="small" tone="muted">
        A dated item that is not done is added to Reminders.
      </AppText>
      {dueDate ? <Button label="Remove date" variant="ghost" onPress={() => choose(null)} /> : null}
      <Button label="Cancel" variant="quiet" onPress={onClose} />
    </FormSheet>
  )
}

const styles = StyleSheet.create({
  head: { gap: spacing.xs },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
})
