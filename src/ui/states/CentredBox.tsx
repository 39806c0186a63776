import { StyleSheet, View, type ViewProps } from 'react-native'

import { spacing } from '../theme/tokens'

/** Fills the room it is given and keeps its content in the middle of it. */
export function CentredBox(props: ViewProps) {
  return <View {...props} style={styles.box} />
}

const styles = StyleSheet.create({
  box: {
    flexGrow: 1,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    padding: spacing.xl,
    minHeight: 200,
  },
})
