import type { ReactNode } from 'react'
import { StyleSheet, View, useWindowDimensions } from 'react-native'

import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { spacing } from '../theme/tokens'

const LABEL_BESIDE_FROM = 880

export type LabelBeside = 'wide-window' | 'pointer'

export type ColumnRowProps = { label: string; labelBeside?: LabelBeside; children?: ReactNode }

/** A label above its control, or beside it where there is room. */
export function ColumnRow({ label, labelBeside = 'wide-window', children }: ColumnRowProps) {
  const { compact } = useControlMetrics()
  const { width } = useWindowDimensions()
  const beside = labelBeside === 'pointer' ? compact : width >= LABEL_BESIDE_FROM
  return (
    <View style={beside ? styles.beside : styles.above}>
      <View style={beside && [styles.labelBeside, !compact && styles.levelWithTouchControl]}>
        <AppText variant="label">{label}</AppText>
      </View>
      <View style={[styles.value, beside && styles.valueBeside]}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  above: { paddingVertical: spacing.xs, gap: spacing.xs },
  beside: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: spacing.lg,
    paddingVertical: spacing.xs,
  },
  labelBeside: { width: 168, minHeight: 36, paddingTop: spacing.sm + 2 },
  levelWithTouchControl: { justifyContent: 'center' },
  value: { minWidth: 0, gap: spacing.xs },
  valueBeside: { flex: 1 },
})
