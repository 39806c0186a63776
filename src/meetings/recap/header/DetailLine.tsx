import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

export function DetailLine({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={styles.line}>
      <AppText variant="small" tone="muted" style={styles.label}>
        {label}
      </AppText>
      <View style={styles.value}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 32 },
  label: { width: 48 },
  value: { flex: 1, minWidth: 0 },
})
