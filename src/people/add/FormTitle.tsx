import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

/** The title row of a modal page that has no header of its own. */
export const FormTitle = ({ title, action }: { title: string; action: ReactNode }) => (
  <View style={styles.row}>
    <AppText variant="title" accessibilityRole="header" style={styles.title}>
      {title}
    </AppText>
    {action}
  </View>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
  },
  title: { flexShrink: 1 },
})
