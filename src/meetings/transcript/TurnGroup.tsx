import { Fragment, type ReactNode, useLayoutEffect, useRef } from 'react'
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native'

import { useContentColumn } from '@/ui/layout/useContentColumn'
import { spacing } from '@/ui/theme/tokens'

/** Some turns on end. A browser passes over them while they are out of sight. */
export const TurnGroup = Platform.OS === 'web' ? SkippedOutOfSight : Fragment

function SkippedOutOfSight({ children }: { children: ReactNode }) {
  const group = useRef<View>(null)
  const { width, inset } = useContentColumn()
  // Only once it is laid out at this width: skipped before, it would not take the room that its turns
  // need, and links to a line would miss it.
  useLayoutEffect(() => {
    const element = group.current as unknown as HTMLElement
    // Asking the element itself would lay out the whole page once for each group.
    const layout = new ResizeObserver(([seen]) => {
      // A page beneath another has no sizes.
      if (seen?.contentRect.height) element.style.contentVisibility = 'auto'
    })
    layout.observe(element)
    return () => {
      layout.disconnect()
      element.style.contentVisibility = 'visible'
    }
  }, [width, inset])
  return (
    <View ref={group} style={styles.group}>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  group: {
    gap: spacing.md,
    // What can be skipped is cut off at its edges: room for the touch areas, marks and focus around the text.
    margin: -spacing.md,
    padding: spacing.md,
    // The browser remembers the height that it had.
    containIntrinsicHeight: 'auto 0px',
  } as ViewStyle,
})
