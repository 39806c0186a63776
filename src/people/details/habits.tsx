import { StyleSheet } from 'react-native'

import type { Person, PersonDetail } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { firstName } from '@/foundations/words/peopleWords'
import { RHYTHM_CHOICES, rhythmLabel } from '@/foundations/words/rhythmWords'
import { PressArea } from '@/ui/controls/PressArea'
import { showActionMenu } from '@/ui/stores/actionMenu'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { hitSize } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** How much the user wants to be in touch with a person. */
export type HabitsPatch = { priority: boolean } | { rhythmDays: number | null }

export const usePersonHabits = (personId: string) =>
  useApiMutation('updatePerson', (api, patch: HabitsPatch) => api.updatePerson(personId, patch))

type PriorityStarProps = {
  person: Pick<Person, 'displayName' | 'priority'>
  busy: boolean
  onChange: (patch: HabitsPatch) => void
}

/** Shows what the backend holds, so it changes with the person and not with the press. */
export function PriorityStar({ person, busy, onChange }: PriorityStarProps) {
  const { colors } = useTheme()
  const { priority } = person
  const name = firstName(person.displayName)
  return (
    <PressArea
      accessibilityRole="switch"
      accessibilityLabel="Priority"
      accessibilityState={{ checked: priority, disabled: busy }}
      accessibilityHint={
        priority ? `Takes ${name} off your priority people` : `Marks ${name} a priority`
      }
      disabled={busy}
      onPress={() => onChange({ priority: !priority })}
      style={({ pressed }) => [styles.star, pressed && styles.pressed]}
    >
      {priority ? (
        <Icon name="star.fill" size={24} color={colors.warnText} fallback="★" />
      ) : (
        <Icon name="star" size={24} color={colors.muted} fallback="☆" />
      )}
    </PressArea>
  )
}

/** Asks how often to keep in touch. */
export function openRhythmChoices(
  {
    displayName,
    rhythmDays,
    suggestedRhythmDays,
  }: Pick<PersonDetail, 'displayName' | 'rhythmDays' | 'suggestedRhythmDays'>,
  onChoose: (patch: HabitsPatch) => void,
) {
  const choices = RHYTHM_CHOICES.map((days) => ({
    label: [
      rhythmLabel(days),
      days === suggestedRhythmDays && 'suggested',
      days === rhythmDays && 'current',
    ]
      .filter(Boolean)
      .join(' · '),
    onPress: () => onChoose({ rhythmDays: days }),
  }))
  const off = { label: 'Off', destructive: true, onPress: () => onChoose({ rhythmDays: null }) }
  showActionMenu(
    rhythmDays ? [...choices, off] : choices,
    'Keep in touch',
    `How often do you want to be in touch with ${firstName(displayName)}?`,
  )
}

export const HabitsError = ({ error }: { error: unknown }) => (
  <AppText variant="small" tone="bad" align="center" accessibilityRole="alert">
    {`Could not save that. ${userMessageFor(error)}`}
  </AppText>
)

const styles = StyleSheet.create({
  star: { width: hitSize, height: hitSize, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
})
