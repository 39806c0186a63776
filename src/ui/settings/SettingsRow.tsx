import type { ReactNode } from 'react'
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native'

import { ListRow, type ListRowProps } from '../lists/ListRow'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { useControlMetrics } from '../theme/controlMetrics'
import { spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type GroupRowProps = Omit<ListRowProps, 'grouped' | 'current' | 'selected'>

/** A row of a group with content of its own. */
export const GroupRow = (row: GroupRowProps) => <ListRow grouped {...row} />

export type SettingsRowProps = Omit<
  GroupRowProps,
  'children' | 'leading' | 'trailing' | 'dense'
> & {
  label: string
  hint?: string
  /** More of it, under the label. */
  extra?: ReactNode
  value?: string
  control?: ReactNode
  chevron?: boolean
  selected?: boolean
  /** Shows a spinner for the label. The row still takes presses unless it is disabled too. */
  busy?: boolean
  tone?: 'ink' | 'bad' | 'warn' | 'muted'
}

// From here on a value no longer fits beside its label.
const LARGE_TEXT = 1.3
const NARROW_WINDOW = 340

export function SettingsRow({
  label,
  hint,
  extra,
  value,
  control,
  chevron = false,
  selected = false,
  busy = false,
  tone = 'ink',
  accessibilityRole = chevron ? 'link' : 'button',
  accessibilityState,
  ...row
}: SettingsRowProps) {
  const { colors } = useTheme()
  const { controlText } = useControlMetrics()
  const { width, fontScale } = useWindowDimensions()
  const isStacked = Boolean(value) && (fontScale >= LARGE_TEXT || width < NARROW_WINDOW)
  const valueBeside = isStacked ? undefined : value
  const hasTrailing = Boolean(valueBeside || control || chevron || selected)
  const state = { ...accessibilityState, ...(selected && { selected }), ...(busy && { busy }) }
  return (
    <GroupRow
      {...row}
      dense={!hint && !extra && !isStacked}
      accessibilityRole={accessibilityRole}
      accessibilityState={state}
      trailing={
        hasTrailing ? (
          <View style={styles.trailing}>
            {valueBeside ? (
              <AppText tone="muted" align="right" style={[controlText, styles.value]}>
                {valueBeside}
              </AppText>
            ) : null}
            {control}
            {selected ? <Icon name="checkmark" size={18} color={colors.orvo} fallback="✓" /> : null}
            {chevron ? (
              <Icon name="chevron.right" size={14} color={colors.muted} fallback="›" />
            ) : null}
          </View>
        ) : undefined
      }
    >
      {busy ? (
        <ActivityIndicator color={colors.muted} style={styles.spinner} />
      ) : (
        <AppText tone={tone === 'bad' ? 'bad' : 'ink'} style={controlText}>
          {label}
        </AppText>
      )}
      {hint ? (
        <AppText variant="small" tone="muted">
          {hint}
        </AppText>
      ) : null}
      {isStacked ? (
        <AppText variant="small" tone="muted">
          {value}
        </AppText>
      ) : null}
      {extra}
    </GroupRow>
  )
}

const styles = StyleSheet.create({
  trailing: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  value: { flexShrink: 1, minWidth: 0 },
  spinner: { alignSelf: 'flex-start' },
})
