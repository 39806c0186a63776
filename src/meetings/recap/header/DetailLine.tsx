import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

type DetailLineProps = {
  label: string
  /** How high each row of a value is that can have several: the label stands beside the first. */
  rowHeight?: number
  children: ReactNode
}

export function DetailLine({ label, rowHeight, children }: DetailLineProps) {
  return (
    <View style={styles.line}>
      <View style={[styles.label, rowHeight ? [styles.first, { height: rowHeight }] : null]}>
        <AppText variant="small" tone="muted">
          {label}
        </AppText>
      </View>
      <View style={styles.value}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 32 },
  label: { width: 48 },
  first: { alignSelf: 'flex-start', justifyContent: 'center' },
  value: { flex: 1, minWidth: 0 },
})
