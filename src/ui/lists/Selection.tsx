import { StyleSheet, View } from 'react-native'

import { Button } from '../controls/Button'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

/** The round mark at the start of a row. Its row tells screen readers whether it is checked. */
export function SelectionMark({ selected }: { selected: boolean }) {
  const { colors } = useTheme()
  const look = selected
    ? { backgroundColor: colors.orvo, borderColor: colors.orvo }
    : { backgroundColor: colors.surface, borderColor: colors.muted }
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={[styles.mark, look]}>
      {selected ? <Icon name="checkmark" size={14} color={colors.onOrvo} fallback="✓" /> : null}
    </View>
  )
}

export type SelectionHeaderActionsProps = {
  active: boolean
  /** The plural word for what is listed, such as "meetings". */
  noun: string
  empty: boolean
  allSelected: boolean
  /** A deletion is running. */
  busy: boolean
  onBegin: () => void
  onEnd: () => void
  onToggleAll: () => void
}

export function SelectionHeaderActions(header: SelectionHeaderActionsProps) {
  const { active, noun, empty, busy } = header
  if (!active && empty) return null
  const toggleAll = header.allSelected ? 'Deselect all' : 'Select all'
  // One button begins and ends it, so that the keyboard stays on it.
  const mode = active
    ? { label: 'Done', accessibilityLabel: 'Done selecting', onPress: header.onEnd }
    : { label: 'Select', accessibilityLabel: `Select ${noun}`, onPress: header.onBegin }
  return (
    <View style={styles.headerActions}>
      {active ? (
        <Button
          variant="ghost"
          block={false}
          label={toggleAll}
          accessibilityLabel={`${toggleAll} ${noun}`}
          disabled={busy || empty}
          onPress={header.onToggleAll}
        />
      ) : null}
      <Button variant="ghost" block={false} disabled={active && busy} {...mode} />
    </View>
  )
}

export type SelectionBarProps = {
  count: number
  deleting: boolean
  onDelete: () => void
  /** Stands free with rounded top corners instead of being docked to the bottom edge. */
  floating?: boolean
}

export function SelectionBar({ count, deleting, onDelete, floating = false }: SelectionBarProps) {
  const { colors } = useTheme()
  return (
    <View
      accessibilityRole="toolbar"
      accessibilityLabel="Selection"
      style={[
        styles.bar,
        floating ? styles.floating : styles.docked,
        { backgroundColor: colors.surface, borderColor: colors.line },
      ]}
    >
      <View accessibilityLiveRegion="polite" style={styles.barText}>
        <AppText variant="bodyStrong" numberOfLines={1}>
          {deleting ? 'Deleting…' : `${count} selected`}
        </AppText>
        {count === 0 && !deleting ? (
          <AppText variant="caption" tone="muted" numberOfLines={1}>
            Tap a row to select it
          </AppText>
        ) : null}
      </View>
      <View>
        <Button
          variant="danger"
          icon="trash"
          block={false}
          label="Delete"
          accessibilityLabel={count === 0 ? 'Delete' : `Delete ${count} selected`}
          disabled={count === 0}
          loading={deleting}
          onPress={onDelete}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  mark: {
    width: 24,
    height: 24,
    borderRadius: 12,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  headerActions: { flexDirection: 'row', alignItems: 'center' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  docked: { borderTopWidth: 1 },
  floating: {
    borderWidth: 1,
    borderBottomWidth: 0,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
  },
  barText: { flex: 1, minWidth: 0, gap: 2 },
})
