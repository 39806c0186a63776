import { Platform, StyleSheet, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import {
  panelId,
  RECAP_VIEWS,
  type RecapTab,
  type RecapView,
  tabAfterKey,
  tabForSpace,
  tabId,
  tabLabel,
  viewOfTab,
} from '../recapTabs'

export type TabBadge = {
  count?: number
  dot?: boolean
  /** Read out after the tab's name. */
  spoken?: string
}

export type RecapTabBarProps = {
  current: RecapTab
  onChange: (view: RecapView) => void
  badges?: Partial<Record<RecapTab, TabBadge | null>>
  /** Of a team meeting. */
  internal?: boolean
}

export function RecapTabBar({
  current,
  onChange,
  badges = {},
  internal = false,
}: RecapTabBarProps) {
  const { scheme, colors } = useTheme()
  const { compact } = useControlMetrics()
  const raised =
    scheme === 'dark'
      ? { backgroundColor: colors.selected, borderColor: colors.selected }
      : { backgroundColor: colors.surface, borderColor: colors.line }
  return (
    <View style={[styles.row, { minHeight: compact ? 44 : 52 }]}>
      <View accessibilityRole="tablist" style={[styles.bar, { backgroundColor: colors.panel }]}>
        {RECAP_VIEWS.map((tab) => {
          const selected = tab.key === viewOfTab(current)
          const badge = badges[tab.key]
          const label = tabLabel(tab, internal)
          return (
            <PressArea
              key={tab.key}
              {...(Platform.OS === 'web' ? keyboardProps(tab.key, selected, onChange) : null)}
              accessibilityRole="tab"
              accessibilityLabel={[label, badge?.spoken].filter(Boolean).join(', ')}
              accessibilityState={{ selected }}
              onPress={() => onChange(tab.key)}
              style={({ pressed, hovered }) => [
                styles.tab,
                { minHeight: compact ? 28 : 36 },
                (pressed || hovered) && { backgroundColor: colors.hover },
                selected && raised,
              ]}
            >
              <AppText
                variant="small"
                tone={selected ? 'ink' : 'muted'}
                numberOfLines={1}
                style={selected && styles.selectedLabel}
              >
                {label}
              </AppText>
              {badge?.count ? (
                <AppText variant="caption" tone="muted">
                  {badge.count}
                </AppText>
              ) : badge?.dot ? (
                <View style={[styles.dot, { backgroundColor: colors.orvo }]} />
              ) : null}
            </PressArea>
          )
        })}
      </View>
    </View>
  )
}

/** The keys of tabs in a browser: Tab reaches the selected one, arrows go from one to the next. */
const keyboardProps = (
  view: RecapView,
  selected: boolean,
  onChange: (view: RecapView) => void,
): object => ({
  id: tabId(view),
  'aria-controls': panelId(view),
  tabIndex: selected ? 0 : -1,
  onKeyDown: (event: React.KeyboardEvent<HTMLElement>) => {
    const next = tabAfterKey(view, event.key) ?? tabForSpace(event.key, event.currentTarget.id)
    if (!next) return
    event.preventDefault()
    // Within this bar: the recaps underneath in the stack have tabs with the same ids.
    const bar = event.currentTarget.parentElement
    bar?.querySelector<HTMLElement>(`#${tabId(next)}`)?.focus({ preventScroll: true })
    onChange(next)
  },
})

const styles = StyleSheet.create({
  row: { justifyContent: 'center' },
  bar: {
    flexDirection: 'row',
    // Two words need no more, however wide the window.
    width: '100%',
    maxWidth: 440,
    gap: spacing.xxs,
    padding: spacing.xxs,
    borderRadius: radius.md,
  },
  tab: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  selectedLabel: { fontWeight: '500' },
  dot: { width: 6, height: 6, borderRadius: 3 },
})
