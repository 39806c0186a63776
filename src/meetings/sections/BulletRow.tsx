import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

export function BulletRow({ children }: { children: ReactNode }) {
  return (
    <View role="listitem" style={styles.row}>
      <AppText tone="muted" aria-hidden>
        •
      </AppText>
      <AppText style={styles.text}>{children}</AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: spacing.sm },
  text: { flex: 1, minWidth: 0 },
})
