import { StyleSheet, Text } from 'react-native'

/** A hint for screen readers only: in a browser a control names it by `aria-describedby`. */
export function SpokenHint({ id, children }: { id: string; children: string }) {
  return (
    <Text nativeID={id} style={styles.unseen}>
      {children}
    </Text>
  )
}

const styles = StyleSheet.create({ unseen: { display: 'none' } })
