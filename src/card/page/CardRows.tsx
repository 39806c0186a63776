import type { ReactNode } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** What can be done with a card, as rows between hairlines. */
export function CardList({ children }: { children: ReactNode }) {
  const { colors } = useTheme()
  return (
    <View style={{ borderBottomWidth: StyleSheet.hairlineWidth, borderColor: colors.line }}>
      {children}
    </View>
  )
}

export function CardRowFrame({ children }: { children: ReactNode }) {
  const { colors } = useTheme()
  return (
    <View style={{ borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.line }}>
      {children}
    </View>
  )
}

export type CardActionRowProps = {
  icon: string
  label: string
  hint: string
  onPress: () => void
  disabled?: boolean
  busy?: boolean
}

export function CardActionRow(action: CardActionRowProps) {
  const { icon, label, hint, onPress, disabled = false, busy = false } = action
  const { colors } = useTheme()
  const { row } = useControlMetrics()
  const isOff = disabled || busy
  return (
    <CardRowFrame>
      <PressArea
        flush
        accessibilityRole="button"
        accessibilityLabel={label}
        accessibilityHint={hint}
        accessibilityState={{ busy, disabled: isOff }}
        disabled={isOff}
        onPress={onPress}
        style={({ pressed, hovered }) => [
          styles.row,
          { minHeight: row },
          (pressed || hovered) && !isOff && { backgroundColor: colors.hover },
          disabled && styles.disabled,
        ]}
      >
        <Icon name={icon} size={18} color={colors.muted} />
        {busy ? (
          <View style={styles.label}>
            <ActivityIndicator
              color={colors.orvo}
              accessibilityLabel={`${label}…`}
              style={styles.spinner}
            />
          </View>
        ) : (
          <AppText style={[styles.label, styles.medium]}>{label}</AppText>
        )}
        {busy ? null : <Icon name="chevron.right" size={14} color={colors.muted} fallback="›" />}
      </PressArea>
    </CardRowFrame>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.sm,
  },
  label: { flex: 1 },
  medium: { fontWeight: '500' },
  spinner: { alignSelf: 'flex-start' },
  disabled: { opacity: 0.4 },
})
