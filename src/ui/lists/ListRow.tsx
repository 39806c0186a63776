import { type ReactNode, useState } from 'react'
import {
  type AccessibilityRole,
  type AccessibilityState,
  Platform,
  StyleSheet,
  View,
} from 'react-native'

import { PressArea } from '../controls/PressArea'
import { useControlMetrics } from '../theme/controlMetrics'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type ListRowProps = {
  children: ReactNode
  leading?: ReactNode
  trailing?: ReactNode
  /** Without it the row is a plain block. */
  onPress?: () => void
  /** The row sits in a run of rows inside a panel. */
  grouped?: boolean
  selected?: boolean
  /** The record of this row is open beside the list. */
  current?: boolean
  disabled?: boolean
  dense?: boolean
  accessibilityRole?: AccessibilityRole
  accessibilityLabel?: string
  accessibilityHint?: string
  accessibilityState?: AccessibilityState
}

export function ListRow(row: ListRowProps) {
  const { children, leading, trailing, onPress, dense = false } = row
  const look = useRowLook(row)
  const marks = <RowMarks grouped={row.grouped} current={row.current} />
  const start = (
    <>
      {leading}
      <View style={[styles.body, dense && styles.denseBody]}>{children}</View>
    </>
  )
  const end = trailing ? <View style={styles.trailing}>{trailing}</View> : null

  if (!onPress) {
    return (
      <View style={look(false)}>
        {marks}
        {start}
        {end}
      </View>
    )
  }
  if (Platform.OS === 'web' && trailing) {
    return <WebRowWithTrailing row={row} onPress={onPress} {...{ look, marks, start, end }} />
  }
  return (
    <PressArea
      {...spokenRow(row)}
      disabled={row.disabled}
      onPress={onPress}
      style={({ pressed, hovered }) => look(pressed || hovered)}
    >
      {marks}
      {start}
      {end}
    </PressArea>
  )
}

/**
 * In a browser a button may hold no other control, or a screen reader never reaches it. So the
 * trailing part stands beside the button, and a press on anything plain still opens the row.
 */
function WebRowWithTrailing({
  row,
  onPress,
  look,
  marks,
  start,
  end,
}: {
  row: ListRowProps
  onPress: () => void
  look: (active: boolean) => object
  marks: ReactNode
  start: ReactNode
  end: ReactNode
}) {
  const [hovered, setHovered] = useState(false)
  const pressPlainContent = {
    onClick: ({ target, currentTarget }: { target: Element; currentTarget: Element }) => {
      // React also brings the clicks of a menu that a control of this row opened.
      if (row.disabled || !currentTarget.contains(target)) return
      const control = target.closest('button, a, input, select, textarea, [tabindex]')
      if (!control || !currentTarget.contains(control)) onPress()
    },
  }
  return (
    <View
      {...pressPlainContent}
      onPointerEnter={() => setHovered(true)}
      onPointerLeave={() => setHovered(false)}
      style={[look(hovered), !row.disabled && styles.pointer]}
    >
      {marks}
      <PressArea
        {...spokenRow(row)}
        disabled={row.disabled}
        onPress={onPress}
        style={styles.pressedPart}
      >
        {start}
      </PressArea>
      {end}
    </View>
  )
}

function spokenRow({
  accessibilityRole = 'button',
  accessibilityLabel,
  accessibilityHint,
  accessibilityState,
  current,
  grouped,
}: ListRowProps) {
  const isCheckbox = accessibilityRole === 'checkbox'
  const { checked: given, selected, ...state } = accessibilityState ?? {}
  const checked = isCheckbox ? { checked: given === true } : undefined
  // A browser's checkbox is checked, never selected.
  const chosen =
    selected === undefined || (isCheckbox && Platform.OS === 'web') ? undefined : { selected }
  const open = current && Platform.OS === 'web' ? { 'aria-current': 'page' } : undefined
  return {
    flush: true,
    // By this a list finds its rows when it gets the focus back. Those of a group may act at once.
    dataSet: grouped ? undefined : { orvoListRow: '' },
    accessibilityRole,
    accessibilityLabel,
    accessibilityHint,
    accessibilityState: { ...state, ...chosen, ...checked },
    ...open,
  }
}

function useRowLook({ grouped, selected, current, disabled, dense }: ListRowProps) {
  const { colors } = useTheme()
  const { compact, row } = useControlMetrics()
  return (active: boolean) => [
    styles.row,
    { minHeight: row },
    dense && { paddingVertical: compact ? spacing.xs : spacing.sm },
    grouped && styles.grouped,
    selected || current
      ? { backgroundColor: colors.selected }
      : active && !disabled && { backgroundColor: colors.hover },
  ]
}

/** The line that parts a row of a group from the one before, and the bar beside the one that is open. */
export function RowMarks({ grouped, current }: Pick<ListRowProps, 'grouped' | 'current'>) {
  const { colors } = useTheme()
  return (
    <>
      {grouped ? <View style={[styles.divider, { backgroundColor: colors.line }]} /> : null}
      {current ? <View style={[styles.currentBar, { backgroundColor: colors.orvo }]} /> : null}
    </>
  )
}

/** A line between rows; `inset` lines it up with their text. */
export function ListDivider({ inset = 0 }: { inset?: number }) {
  const { colors } = useTheme()
  return (
    <View
      style={{
        height: StyleSheet.hairlineWidth,
        backgroundColor: colors.line,
        marginLeft: spacing.md + inset,
        marginRight: spacing.md,
      }}
    />
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm + 2,
    borderRadius: radius.sm,
  },
  grouped: { borderRadius: 0, paddingHorizontal: spacing.lg },
  divider: {
    position: 'absolute',
    top: 0,
    left: spacing.lg,
    right: 0,
    height: StyleSheet.hairlineWidth,
  },
  currentBar: {
    position: 'absolute',
    left: 0,
    top: spacing.sm,
    bottom: spacing.sm,
    width: 2,
    borderRadius: 2,
  },
  body: { flex: 1, minWidth: 0, gap: 2 },
  denseBody: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  trailing: { marginLeft: spacing.sm },
  pressedPart: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
  },
  pointer: { cursor: 'pointer' },
})
