import type { ReactNode } from 'react'
import { type AccessibilityState, StyleSheet, View, type ViewStyle } from 'react-native'

import { PressArea } from '../controls/PressArea'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { useControlMetrics } from '../theme/controlMetrics'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { ColumnRow, type LabelBeside } from './ColumnRow'

export type FormRowProps = {
  label: string
  children?: ReactNode
  hint?: string
  layout?: 'end' | 'wrap' | 'end-wrap' | 'column'
  /** With "wrap": the width the value asks for before it moves under the label. */
  controlWidth?: number
  onPress?: () => void
  chevron?: boolean
  disabled?: boolean
  accessibilityLabel?: string
  accessibilityHint?: string
  accessibilityState?: AccessibilityState
  labelBeside?: LabelBeside
}

export const formRowHeight = (compact: boolean): number => (compact ? 40 : 48)

export function FormRow(props: FormRowProps) {
  const { label, hint, children } = props
  if (props.layout !== 'column') return <LineRow {...props} />
  return (
    <ColumnRow label={label} labelBeside={props.labelBeside}>
      {children}
      {hint ? <Hint>{hint}</Hint> : null}
    </ColumnRow>
  )
}

function LineRow({
  label,
  hint,
  onPress,
  disabled = false,
  accessibilityLabel = label,
  accessibilityHint,
  accessibilityState = { disabled },
  ...line
}: FormRowProps) {
  const { colors } = useTheme()
  return (
    <View>
      {onPress ? (
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={accessibilityLabel}
          accessibilityHint={accessibilityHint}
          accessibilityState={accessibilityState}
          disabled={disabled}
          onPress={onPress}
          style={({ pressed, hovered }) => [
            styles.pressable,
            (pressed || hovered) && !disabled && { backgroundColor: colors.hover },
          ]}
        >
          <Line label={label} pressable {...line} />
        </PressArea>
      ) : (
        <Line label={label} {...line} />
      )}
      {hint ? <Hint under>{hint}</Hint> : null}
    </View>
  )
}

type LineProps = Pick<
  FormRowProps,
  'label' | 'children' | 'layout' | 'controlWidth' | 'chevron'
> & { pressable?: boolean }

function Line({
  label,
  children,
  layout = 'end',
  controlWidth = 260,
  chevron = true,
  pressable = false,
}: LineProps) {
  const { colors } = useTheme()
  const { compact, controlText } = useControlMetrics()
  const mark =
    pressable && chevron ? (
      <Icon name="chevron.right" size={compact ? 14 : 16} color={colors.muted} fallback="›" />
    ) : null
  const hasValue = children !== undefined && children !== null && children !== false
  // The chevron goes along when the value moves to a line of its own.
  const markInValue = layout === 'end-wrap' && hasValue
  const value: ViewStyle | undefined = {
    end: styles.end,
    wrap: { ...styles.wrap, flexBasis: controlWidth },
    'end-wrap': styles.endWrap,
    column: undefined,
  }[layout]
  return (
    <View
      style={[styles.line, { minHeight: formRowHeight(compact) }, layout !== 'end' && styles.wraps]}
    >
      <AppText style={[controlText, styles.label]}>{label}</AppText>
      {hasValue ? (
        <View style={value}>
          {children}
          {markInValue ? mark : null}
        </View>
      ) : null}
      {markInValue ? null : mark}
    </View>
  )
}

function Hint({ under = false, children }: { under?: boolean; children: string }) {
  return (
    <AppText variant="small" tone="muted" style={under && styles.hint}>
      {children}
    </AppText>
  )
}

const styles = StyleSheet.create({
  // Reaches past the row, so that its label starts where the labels of its neighbours start.
  pressable: {
    marginHorizontal: -spacing.sm,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
  },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: spacing.md,
    rowGap: spacing.sm,
    paddingVertical: spacing.xs,
  },
  wraps: { flexWrap: 'wrap', alignContent: 'center' },
  label: { flexGrow: 1000, flexShrink: 1, minWidth: 0 },
  end: {
    flexShrink: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: spacing.sm,
  },
  wrap: { flexGrow: 1, flexShrink: 1, alignItems: 'stretch' },
  endWrap: {
    flexGrow: 1,
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: spacing.sm,
  },
  hint: { marginTop: -spacing.xs, paddingBottom: spacing.sm },
})
