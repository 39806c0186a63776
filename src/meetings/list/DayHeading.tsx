import { StyleSheet } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

export function DayHeading({ label, first }: { label: string; first: boolean }) {
  return (
    <AppText
      variant="label"
      accessibilityRole="header"
      style={[styles.heading, first && styles.first]}
    >
      {label}
    </AppText>
  )
}

const styles = StyleSheet.create({
  heading: {
    paddingHorizontal: spacing.md,
    paddingTop: spacing.lg,
    paddingBottom: spacing.xs,
  },
  first: { paddingTop: spacing.xs },
})
