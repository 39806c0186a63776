import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { TEXT_MEASURE } from '../layout/contentColumn'
import { AppText } from '../text/AppText'
import { type ColorSet, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { type Surface, SurfaceProvider, useSurface } from './surface'

export { SurfaceProvider, useSurface, type Surface } from './surface'

export type PanelVariant = 'card' | 'inset' | 'plain' | 'section' | 'rule'

export type PanelProps = {
  children: ReactNode
  label?: string
  variant?: PanelVariant
  /** The content is a run of grouped rows, laid flush. */
  rows?: boolean
  /** Keeps running text at a comfortable width. */
  measure?: boolean
  style?: StyleProp<ViewStyle>
}

const VARIANT_ON: Record<Surface, PanelVariant> = {
  page: 'card',
  card: 'inset',
  overlay: 'rule',
  stack: 'section',
}

export function Panel(panel: PanelProps) {
  const { children, label, rows = false, measure = false, style } = panel
  const { colors } = useTheme()
  const surface = useSurface()
  const variant = panel.variant ?? VARIANT_ON[surface]

  const heading = label ? (
    <AppText
      variant="label"
      accessibilityRole="header"
      style={rows ? styles.rowsLabel : styles.label}
    >
      {label}
    </AppText>
  ) : null
  const content = (
    <SurfaceProvider value={variant === 'plain' ? surface : 'card'}>
      {measure ? <View style={styles.measure}>{children}</View> : children}
    </SurfaceProvider>
  )
  return (
    <View style={[styles.stack, looks(colors)[variant], rows && styles.flush, style]}>
      {variant === 'section' ? (
        <View style={[styles.sectionLine, { backgroundColor: colors.line }]} />
      ) : null}
      {rows ? (
        <View style={[styles.clip, { borderRadius: CORNERS[variant] }]}>
          {heading}
          <View style={styles.shifted}>{content}</View>
        </View>
      ) : (
        <>
          {heading}
          {content}
        </>
      )}
    </View>
  )
}

/** One box that holds panels as its sections. */
export function PanelStack({
  children,
  style,
}: {
  children: ReactNode
  style?: StyleProp<ViewStyle>
}) {
  const { colors } = useTheme()
  return (
    <View style={[looks(colors).card, styles.flush, style]}>
      <View style={[styles.clip, { borderRadius: radius.lg }]}>
        <View style={styles.shifted}>
          <SurfaceProvider value="stack">{children}</SurfaceProvider>
        </View>
      </View>
    </View>
  )
}

const CORNERS: Record<PanelVariant, number> = {
  card: radius.lg,
  inset: radius.md,
  plain: 0,
  section: 0,
  rule: 0,
}

const looks = (colors: ColorSet): Record<PanelVariant, ViewStyle> => ({
  card: { backgroundColor: colors.panel, borderRadius: radius.lg, padding: spacing.lg },
  inset: { backgroundColor: colors.canvas, borderRadius: radius.md, padding: spacing.md },
  plain: {},
  section: { padding: spacing.lg },
  rule: {
    paddingTop: spacing.lg,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.line,
  },
})

const styles = StyleSheet.create({
  stack: { gap: spacing.xs },
  flush: { padding: 0, paddingTop: 0, gap: 0 },
  label: { marginBottom: spacing.sm },
  rowsLabel: { paddingHorizontal: spacing.lg, paddingTop: spacing.md, paddingBottom: spacing.xs },
  measure: { maxWidth: TEXT_MEASURE, gap: spacing.xs },
  sectionLine: {
    position: 'absolute',
    top: 0,
    left: spacing.lg,
    right: spacing.lg,
    height: StyleSheet.hairlineWidth,
  },
  clip: { overflow: 'hidden' },
  // Every grouped row draws its line along its top edge; this puts the first one outside the clip.
  shifted: { marginTop: -StyleSheet.hairlineWidth },
})
