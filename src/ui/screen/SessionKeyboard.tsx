import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { useKeyboardOverlap } from './useKeyboardOverlap'

/** Keeps what stands in it above the on-screen keyboard. */
export function SessionKeyboard({ children }: { children: ReactNode }) {
  const { ref, overlap } = useKeyboardOverlap()
  return (
    <View ref={ref} collapsable={false} style={[styles.fill, { paddingBottom: overlap }]}>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
})
