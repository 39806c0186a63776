import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { TEXT_MEASURE } from '../layout/contentColumn'
import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { controlHeights, hitSize, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

/** How far a small button answers touches beyond its drawn height, above and below. */
export const SMALL_SLOP = (hitSize - controlHeights.touch.sm) / 2

export type DocSectionProps = {
  label: string
  count?: number
  /** Draws the eye to the section. */
  dot?: boolean
  /** Controls at the right end of the heading. */
  tools?: ReactNode
  measure?: boolean
  /** Read out after the heading, never shown. */
  spoken?: string
  children: ReactNode
}

export function DocSection(section: DocSectionProps) {
  const { label, count = 0, dot = false, tools, measure = true, spoken, children } = section
  const { colors } = useTheme()
  return (
    <View style={styles.stack}>
      <View style={styles.heading}>
        <Heading label={label} spoken={spoken} />
        {count > 0 ? <CountBadge count={count} /> : null}
        {dot ? <View style={[styles.dot, { backgroundColor: colors.orvo }]} /> : null}
        <View style={styles.filler} />
        {tools ? <View style={styles.tools}>{tools}</View> : null}
      </View>
      <View style={[styles.stack, measure && styles.measure]}>{children}</View>
    </View>
  )
}

export type CountedSectionProps = {
  label: string
  /** Null while the full count is not known yet. */
  count: number | null
  spoken?: string
  children: ReactNode
}

export function CountedSection({ label, count, spoken, children }: CountedSectionProps) {
  return (
    <View style={styles.stack}>
      <View style={styles.heading}>
        <Heading label={label} spoken={spoken} />
        {count === null ? null : <CountBadge count={count} />}
      </View>
      <View style={[styles.stack, styles.measure]}>{children}</View>
    </View>
  )
}

function Heading({ label, spoken }: { label: string; spoken?: string }) {
  return (
    <AppText
      variant="label"
      accessibilityRole="header"
      accessibilityLabel={[label, spoken].filter(Boolean).join(', ')}
    >
      {label}
    </AppText>
  )
}

function CountBadge({ count }: { count: number }) {
  const { colors } = useTheme()
  return (
    <View style={[styles.badge, { backgroundColor: colors.panel }]}>
      <AppText variant="caption" tone="inkSoft">
        {count}
      </AppText>
    </View>
  )
}

/** Lines a small action up with the text above it. */
export function ActionSlot({ children, quiet = true }: { children: ReactNode; quiet?: boolean }) {
  const { compact } = useControlMetrics()
  return (
    <View style={[styles.slot, quiet && styles.quietSlot, !compact && styles.touchSlot]}>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  stack: { gap: spacing.sm },
  measure: { maxWidth: TEXT_MEASURE },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 26 },
  badge: {
    minWidth: 18,
    height: 18,
    paddingHorizontal: 5,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 6, height: 6, borderRadius: 3 },
  filler: { flex: 1 },
  tools: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xxs,
    marginRight: -spacing.sm,
  },
  slot: { alignItems: 'flex-start' },
  quietSlot: { marginLeft: -(spacing.sm + 2) },
  touchSlot: { paddingVertical: SMALL_SLOP },
})
