import { useRouter } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { AccountMedallion } from '@/settings/AccountMedallion'
import { Button } from '@/ui/controls/Button'
import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'
import { navWidthFor } from '@/ui/layout/contentColumn'
import { setShellState, useShellState } from '@/ui/layout/shellState'
import { openRecorder } from '@/ui/navigation/openRecorder'
import { useCanRecordHere } from '@/ui/navigation/useCanRecordHere'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { NavigationBadge } from './NavigationBadge'
import { type TabBarProps, TabLink } from './TabLink'
import { TABS, useTabBadges } from './tabs'

/** The tabs at the side of a wide window: icons alone, or with their words. */
export function Sidebar({ current, open }: TabBarProps) {
  const { colors } = useTheme()
  const { row } = useControlMetrics()
  const { navExpanded } = useShellState()
  const badges = useTabBadges()
  const router = useRouter()
  const canRecord = useCanRecordHere()
  return (
    <View
      role="navigation"
      aria-label="Main"
      style={[
        styles.bar,
        { width: navWidthFor(navExpanded), backgroundColor: colors.chrome },
        { borderRightColor: colors.line },
      ]}
    >
      <View style={navExpanded ? styles.start : styles.centred}>
        <HeaderIconButton
          icon="sidebar.left"
          fallback="☰"
          accessibilityLabel={navExpanded ? 'Show icons only' : 'Show the names of the tabs'}
          onPress={() => setShellState({ navExpanded: !navExpanded })}
        />
      </View>
      {canRecord && navExpanded ? (
        <Button
          label="Record"
          variant="primary"
          icon="mic.fill"
          accessibilityLabel="Record a conversation"
          onPress={() => openRecorder(router)}
        />
      ) : canRecord ? (
        <View style={styles.centred}>
          <HeaderIconButton
            icon="mic.fill"
            accessibilityLabel="Record a conversation"
            onPress={() => openRecorder(router)}
          />
        </View>
      ) : null}
      {TABS.map((tab) => {
        const isCurrent = current === tab.name
        const color = isCurrent ? colors.orvo : colors.inkSoft
        return (
          <TabLink
            key={tab.name}
            tab={tab}
            badge={badges[tab.name]}
            current={current}
            open={open}
            style={({ hovered }) => [
              styles.tab,
              { minHeight: Math.max(row, 36) },
              navExpanded ? styles.wide : styles.centred,
              isCurrent
                ? { backgroundColor: colors.selected }
                : hovered && { backgroundColor: colors.hover },
            ]}
          >
            <Icon name={tab.selected} size={20} color={color} />
            {navExpanded ? (
              <AppText
                variant="smallStrong"
                tone={isCurrent ? 'ink' : 'inkSoft'}
                style={styles.word}
              >
                {tab.label}
              </AppText>
            ) : null}
            <View style={navExpanded ? null : styles.corner}>
              <NavigationBadge text={badges[tab.name]} />
            </View>
          </TabLink>
        )
      })}
      <View style={styles.rest} />
      <View style={navExpanded ? styles.start : styles.centred}>
        <AccountMedallion />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: { borderRightWidth: 1, padding: spacing.sm, gap: spacing.xs },
  start: { alignItems: 'flex-start' },
  centred: { alignItems: 'center', justifyContent: 'center' },
  tab: { flexDirection: 'row', alignItems: 'center', borderRadius: radius.md, gap: spacing.md },
  wide: { paddingHorizontal: spacing.md },
  word: { flex: 1 },
  corner: { position: 'absolute', top: 0, right: 0 },
  rest: { flex: 1 },
})
