import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { addDaysToDate, calendarDateInZone, shortDate } from '@/foundations/time/calendarDates'
import { useNow } from '@/foundations/time/useNow'
import type { UserZone } from '@/foundations/time/useUserZone'
import { defaultNextStepText, nextStepDate } from '@/foundations/words/nextStepWords'
import { firstName } from '@/foundations/words/peopleWords'
import { RHYTHM_CHOICES, rhythmLabel } from '@/foundations/words/rhythmWords'
import { REMINDER_TEXT_MAX } from '@/reminders/planReminder'
import { Button } from '@/ui/controls/Button'
import { ChoiceChip } from '@/ui/controls/ChoiceChip'
import { MonthCalendar } from '@/ui/forms/MonthCalendar'
import { TextField } from '@/ui/forms/TextField'
import { FormSheet } from '@/ui/sheet/FormSheet'
import { useIsHeld } from '@/ui/sheet/useIsHeld'
import { FailureNote } from '@/ui/states/Failure'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { ReminderOutcomeNote } from './ReminderOutcomeNote'
import { type Choice, dueDateOf } from './saveSteps'
import { useNextStepSave } from './useNextStepSave'

export type NextStepSheetProps = {
  meetingId: string
  person: { id: string; displayName: string }
  suggestedRhythmDays: number | null
  userZone: Pick<UserZone, 'zone' | 'source'>
  onClose: () => void
}

const CLOCK_MS = 60_000
const SOONER = [
  { key: '1w', label: '1 week' },
  { key: '2w', label: '2 weeks' },
  { key: '1m', label: '1 month' },
] as const

/** Agrees on when to be in touch again after a meeting: on a day, in a rhythm, or both. */
export function NextStepSheet(sheet: NextStepSheetProps) {
  const { person, suggestedRhythmDays, userZone, onClose } = sheet
  const [choice, setChoice] = useState<Choice>({
    text: defaultNextStepText(person.displayName),
    when: null,
    picked: null,
    rhythm: null,
  })
  const choose = (part: Partial<Choice>) => setChoice({ ...choice, ...part })

  const { zone } = userZone
  const today = calendarDateInZone(useNow(CLOCK_MS), zone)
  const { save, saving, error, reminder, isHalfSaved, outcome } = useNextStepSave({
    ...sheet,
    zone,
  })
  const isHeld = useIsHeld(saving)
  // A reminder that exists keeps its day, also when midnight has passed since.
  const dueDate = reminder
    ? calendarDateInZone(reminder.dueAt, zone)
    : userZone.source === 'user'
      ? dueDateOf(choice, today)
      : null
  const text = choice.text.trim()
  const textFits = text.length > 0 && text.length <= REMINDER_TEXT_MAX
  const title = `Next step with ${firstName(person.displayName)}`

  return (
    <FormSheet label={title} onClose={() => !isHeld && onClose()}>
      <AppText variant="heading" accessibilityRole="header">
        {title}
      </AppText>
      {outcome ? (
        <>
          <ReminderOutcomeNote outcome={outcome} />
          <Button label="Done" variant="primary" onPress={onClose} />
        </>
      ) : (
        <>
          {isHalfSaved && dueDate ? (
            <Note tone="ok" icon="checkmark">
              {`The reminder is saved for ${shortDate(dueDate, today)}. Save again to finish the rest.`}
            </Note>
          ) : null}
          <TextField
            label="Next step"
            value={choice.text}
            onChangeText={(typed) => choose({ text: typed })}
            maxLength={REMINDER_TEXT_MAX}
            editable={!reminder}
            error={dueDate && !textFits ? 'Say what the next step is.' : undefined}
          />
          <WhenToMeet
            choice={choice}
            choose={choose}
            today={today}
            dueDate={dueDate}
            locked={reminder !== null}
            zoneIsKnown={userZone.source === 'user'}
          />
          <AppText variant="label" accessibilityRole="header">
            Or keep in touch every…
          </AppText>
          <View style={styles.chips}>
            {RHYTHM_CHOICES.map((days) => (
              <ChoiceChip
                key={days}
                label={`${rhythmLabel(days)}${days === suggestedRhythmDays ? ' · suggested' : ''}`}
                selected={choice.rhythm === days}
                onPress={() => choose({ rhythm: choice.rhythm === days ? null : days })}
              />
            ))}
          </View>
          {error ? (
            <FailureNote>
              {`${reminder ? 'The reminder is saved, but the rest could not be.' : 'Could not save the next step.'} ${userMessageFor(error)}`}
            </FailureNote>
          ) : null}
          <Button
            label="Save"
            variant="primary"
            loading={saving}
            disabled={dueDate ? !textFits : choice.rhythm === null}
            onPress={() => void save(choice, dueDate)}
          />
          <Button label="Cancel" variant="ghost" disabled={isHeld} onPress={onClose} />
        </>
      )}
    </FormSheet>
  )
}

type WhenToMeetProps = {
  choice: Choice
  choose: (part: Partial<Choice>) => void
  today: string
  dueDate: string | null
  locked: boolean
  zoneIsKnown: boolean
}

function WhenToMeet({ choice, choose, today, dueDate, locked, zoneIsKnown }: WhenToMeetProps) {
  const { when, picked } = choice
  const toggle = (key: Choice['when']) => choose({ when: when === key ? null : key })
  return (
    <>
      <AppText variant="label" accessibilityRole="header">
        When
      </AppText>
      {zoneIsKnown ? (
        <View style={styles.chips}>
          {SOONER.map(({ key, label }) => (
            <ChoiceChip
              key={key}
              label={label}
              accessibilityLabel={`${label}, ${shortDate(nextStepDate(key, today), today)}`}
              selected={when === key}
              disabled={locked}
              onPress={() => toggle(key)}
            />
          ))}
          <ChoiceChip
            label={when === 'pick' && picked ? shortDate(picked, today) : 'Pick a date'}
            selected={when === 'pick'}
            disabled={locked}
            onPress={() => toggle('pick')}
          />
        </View>
      ) : (
        <FailureNote>
          Orvo cannot set a reminder time until your account&apos;s time zone loads. You can still
          choose a rhythm.
        </FailureNote>
      )}
      {dueDate ? (
        <AppText variant="small" tone="muted">
          {`Reminder ${shortDate(dueDate, today)} at 9:00.`}
        </AppText>
      ) : null}
      {zoneIsKnown && when === 'pick' ? (
        <MonthCalendar
          today={today}
          selected={picked}
          first={addDaysToDate(today, 1)}
          last={addDaysToDate(today, 366)}
          locked={locked}
          onSelect={(date) => choose({ picked: date })}
        />
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
})
