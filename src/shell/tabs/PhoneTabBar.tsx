import { StyleSheet, View, type ViewStyle } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { radius } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { NavigationBadge } from './NavigationBadge'
import { type TabBarProps, TabLink } from './TabLink'
import { TABS, useTabBadges } from './tabs'

/** The tabs along the bottom of a narrow window. */
export function PhoneTabBar({ current, open }: TabBarProps) {
  const { colors } = useTheme()
  const badges = useTabBadges()
  return (
    <View
      role="navigation"
      aria-label="Main"
      style={[
        styles.bar,
        BELOW_THE_PAGES,
        { backgroundColor: colors.surface, borderTopColor: colors.line },
      ]}
    >
      {TABS.map((tab) => {
        const isCurrent = current === tab.name
        const tone = isCurrent ? 'orvo' : 'muted'
        return (
          <TabLink
            key={tab.name}
            tab={tab}
            badge={badges[tab.name]}
            current={current}
            open={open}
            style={styles.tab}
          >
            <View style={[styles.mark, isCurrent && { backgroundColor: colors.orvoSoft }]}>
              <Icon name={tab.selected} size={22} color={colors[tone]} />
            </View>
            <View style={styles.label}>
              <AppText variant="caption" tone={tone} style={styles.word}>
                {tab.label}
              </AppText>
              <NavigationBadge text={badges[tab.name]} />
            </View>
          </TabLink>
        )
      })}
    </View>
  )
}

const BELOW_THE_PAGES = { order: 1 } as ViewStyle

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: 1, paddingTop: 6, paddingBottom: 6 },
  tab: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center', gap: 2 },
  mark: {
    width: 56,
    height: 28,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  word: { lineHeight: 14, fontWeight: '500' },
})
