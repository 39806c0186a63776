import type { ReactNode } from 'react'
import { type AccessibilityRole, StyleSheet, View } from 'react-native'

import { useSplitPane } from '../navigation/panes/splitPane'
import { useRecordFabReserve } from '../navigation/RecordFab'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type NoticeProps = {
  icon: string
  title: string
  children?: ReactNode
  actions?: ReactNode
  accessibilityRole?: AccessibilityRole
  /** Keeps the actions clear of the floating record button. */
  clearRecord?: boolean
}

/** A message inside a page or list that asks for the person's attention. */
export function Notice(notice: NoticeProps) {
  const { icon, title, children, actions, accessibilityRole, clearRecord = false } = notice
  const { colors } = useTheme()
  const pane = useSplitPane()
  const reserve = useRecordFabReserve()
  const look =
    pane.active && pane.side === 'list'
      ? { backgroundColor: colors.surface, borderColor: colors.line }
      : { backgroundColor: colors.panel, borderColor: colors.panel }
  return (
    <View accessibilityRole={accessibilityRole} style={[styles.box, look]}>
      <View style={styles.icon}>
        <Icon name={icon} size={15} color={colors.muted} fallback="•" />
      </View>
      <View style={styles.body}>
        <AppText variant="small" style={styles.title}>
          {title}
        </AppText>
        {children}
        {actions ? <View style={[styles.actions, clearRecord && reserve]}>{actions}</View> : null}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 10,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    padding: spacing.md,
  },
  icon: { width: 16, height: 20, alignItems: 'center', justifyContent: 'center' },
  body: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontWeight: '600' },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.sm,
    marginTop: spacing.sm,
  },
})
