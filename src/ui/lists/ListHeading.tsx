import { StyleSheet } from 'react-native'

import { AppText } from '../text/AppText'
import { spacing } from '../theme/tokens'

/** Stands above a run of rows in a long list. */
export function ListHeading({ label, first }: { label: string; first: boolean }) {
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
