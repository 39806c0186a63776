import { StyleSheet } from 'react-native'

import { AppText } from '../text/AppText'
import { hitSize, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { PressArea } from './PressArea'

export type ChoiceChipProps = {
  label: string
  selected: boolean
  onPress: () => void
  disabled?: boolean
  accessibilityLabel?: string
}

/** One of a few options, side by side. Whoever places it keeps the choice. */
export function ChoiceChip({
  label,
  selected,
  onPress,
  disabled = false,
  accessibilityLabel = label,
}: ChoiceChipProps) {
  const { colors } = useTheme()
  const look = selected
    ? { backgroundColor: colors.orvo, borderColor: colors.orvo }
    : { backgroundColor: colors.surface, borderColor: colors.line }
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ selected, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, look, { opacity: disabled ? 0.5 : pressed ? 0.8 : 1 }]}
    >
      <AppText variant="smallStrong" tone={selected ? 'onOrvo' : 'ink'}>
        {label}
      </AppText>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  chip: {
    minHeight: hitSize,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.lg,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
})
