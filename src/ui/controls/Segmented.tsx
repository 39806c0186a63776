import { Platform, StyleSheet, View } from 'react-native'

import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { PressArea } from './PressArea'

/** Segments share one line, so their labels follow the phone's font size only so far. */
export const SEGMENT_MAX_FONT_SCALE = 1.35

export type SegmentedProps<Value> = {
  options: readonly { value: Value; label: string }[]
  value: Value
  onChange: (value: Value) => void
  accessibilityLabel: string
  disabled?: boolean
}

export function nextSegmentIndex(key: string, index: number, count: number): number | null {
  switch (key) {
    case 'ArrowRight':
    case 'ArrowDown':
      return (index + 1) % count
    case 'ArrowLeft':
    case 'ArrowUp':
      return (index - 1 + count) % count
    case 'Home':
      return 0
    case 'End':
      return count - 1
    default:
      return null
  }
}

export function Segmented<Value extends string | number | boolean | null>({
  options,
  value,
  onChange,
  accessibilityLabel,
  disabled = false,
}: SegmentedProps<Value>) {
  const { scheme, colors } = useTheme()
  const { heights } = useControlMetrics()
  const chosen = options.findIndex((option) => option.value === value)
  const lifted =
    scheme === 'dark'
      ? { backgroundColor: colors.selected, borderColor: colors.selected }
      : { backgroundColor: colors.surface, borderColor: colors.line }

  // The keys of a browser's own radio buttons: Tab reaches the chosen one, arrows move the choice.
  const keysOf = (index: number) => ({
    tabIndex: disabled || index !== Math.max(0, chosen) ? -1 : 0,
    onKeyDown: (event: React.KeyboardEvent<HTMLElement>) => {
      const next = event.key === ' ' ? index : nextSegmentIndex(event.key, index, options.length)
      const option = next === null ? undefined : options[next]
      if (disabled || next === null || !option) return
      event.preventDefault()
      const segment = event.currentTarget.parentElement?.children[next] as HTMLElement | undefined
      segment?.focus()
      onChange(option.value)
    },
  })

  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel={accessibilityLabel}
      style={[styles.group, { backgroundColor: colors.panel }]}
    >
      {options.map((option, index) => {
        const checked = index === chosen
        return (
          <PressArea
            key={String(option.value)}
            {...(Platform.OS === 'web' ? (keysOf(index) as object) : null)}
            accessibilityRole="radio"
            accessibilityLabel={option.label}
            accessibilityState={{ checked, selected: checked, disabled }}
            disabled={disabled}
            onPress={() => onChange(option.value)}
            style={({ hovered }) => [
              styles.segment,
              { minHeight: heights.md - 4 },
              hovered && !disabled && { backgroundColor: colors.hover },
              checked && lifted,
            ]}
          >
            <AppText
              variant="smallStrong"
              tone={checked ? 'ink' : 'muted'}
              align="center"
              numberOfLines={1}
              maxFontSizeMultiplier={SEGMENT_MAX_FONT_SCALE}
              adjustsFontSizeToFit
              minimumFontScale={0.7}
              style={styles.label}
            >
              {option.label}
            </AppText>
          </PressArea>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  group: {
    flexDirection: 'row',
    gap: spacing.xxs,
    padding: spacing.xxs,
    borderRadius: radius.md,
  },
  segment: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  label: { maxWidth: '100%', paddingHorizontal: spacing.sm },
})
