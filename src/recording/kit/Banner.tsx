import { Children, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { type ColorKey, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export type BannerTone = 'warn' | 'bad' | 'brand'

const TONES: Record<BannerTone, { fill: ColorKey; icon: ColorKey }> = {
  warn: { fill: 'warnSoft', icon: 'warnText' },
  bad: { fill: 'badSoft', icon: 'badText' },
  brand: { fill: 'panel', icon: 'orvo' },
}

export type BannerProps = {
  tone: BannerTone
  icon: string
  title: string
  body?: ReactNode
  /** Buttons. */
  children?: ReactNode
}

/** The one shape in which the recorder's screens tell or ask something. */
export function Banner({ tone, icon, title, body, children }: BannerProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const look = TONES[tone]
  const hasActions = Children.toArray(children).length > 0
  return (
    <View accessibilityRole="alert" style={[styles.banner, { backgroundColor: colors[look.fill] }]}>
      <View style={styles.head}>
        <View style={styles.icon}>
          <Icon name={icon} size={16} color={colors[look.icon]} fallback="!" />
        </View>
        <AppText variant="section" style={styles.title}>
          {title}
        </AppText>
      </View>
      {body ? (
        <View style={styles.body}>
          {typeof body === 'string' ? (
            <AppText variant="small" tone="inkSoft">
              {body}
            </AppText>
          ) : (
            body
          )}
        </View>
      ) : null}
      {hasActions ? (
        <View style={compact ? styles.actionsInRow : styles.actions}>{children}</View>
      ) : null}
    </View>
  )
}

const ICON_WIDTH = 16
const INDENT = ICON_WIDTH + spacing.sm

const styles = StyleSheet.create({
  banner: { borderRadius: radius.lg, padding: spacing.md, gap: spacing.xs },
  head: { flexDirection: 'row', gap: spacing.sm },
  icon: { width: ICON_WIDTH, height: 22, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1, minWidth: 0 },
  body: { paddingLeft: INDENT, gap: spacing.xs },
  actions: { gap: spacing.sm, marginTop: spacing.sm },
  actionsInRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: spacing.sm,
    marginTop: spacing.sm,
    paddingLeft: INDENT,
  },
})
