import { Badge, Icon, Label } from 'expo-router'
import { NativeTabs } from 'expo-router/unstable-native-tabs'

import { TextPromptHost } from '@/ui/hosts/TextPromptHost'
import { useTheme } from '@/ui/theme/useTheme'

import { TABS, useTabBadges } from './tabs'

export function TabsLayout() {
  const { colors } = useTheme()
  const badges = useTabBadges()
  const label = { fontSize: 12, color: colors.muted }
  return (
    <>
      <TextPromptHost />
      <NativeTabs
        tintColor={colors.orvo}
        iconColor={{ default: colors.muted, selected: colors.orvo }}
        labelStyle={{ default: label, selected: { ...label, color: colors.orvo } }}
        labelVisibilityMode="labeled"
        indicatorColor={colors.orvoSoft}
        rippleColor={`${colors.orvo}1f`}
        backgroundColor={colors.surface}
        badgeBackgroundColor={colors.orvo}
        badgeTextColor={colors.onOrvo}
      >
        {TABS.map((tab) => (
          <NativeTabs.Trigger key={tab.name} name={tab.name}>
            <Label>{tab.label}</Label>
            <Icon sf={{ default: tab.icon, selected: tab.selected }} md={tab.md} />
            {badges[tab.name] ? <Badge>{badges[tab.name]}</Badge> : null}
          </NativeTabs.Trigger>
        ))}
      </NativeTabs>
    </>
  )
}
