import type { ReactNode } from 'react'
import { Platform, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native'

import { spacing } from '@/ui/theme/tokens'

import { panelId, type RecapView, tabId } from '../recapTabs'

type RecapTabPanelProps = {
  tab: RecapView
  /** The view on show. */
  current: RecapView
  /** There is no tab bar: the panel is an ordinary part of the page, and always on show. */
  plain: boolean
  /** A part of the panel that stands elsewhere in the tree. */
  owns?: string
  children: ReactNode
}

/** Stays mounted while the other view is on show, with all that was opened or typed in it. */
export function RecapTabPanel({ tab, current, plain, owns, children }: RecapTabPanelProps) {
  const tied =
    Platform.OS === 'web' && !plain
      ? { id: panelId(tab), role: 'tabpanel', 'aria-labelledby': tabId(tab), 'aria-owns': owns }
      : null
  return (
    <View {...(tied as object)} {...shownIf(plain || tab === current)}>
      {children}
    </View>
  )
}

/** For a part of a view: out of sight it stays as it is. */
export const shownIf = (isShown: boolean): ViewProps => ({
  'aria-hidden': !isShown,
  importantForAccessibility: isShown ? 'auto' : 'no-hide-descendants',
  style: [styles.panel, !isShown && styles.hidden],
})

// A browser that skips a hidden view keeps its lines where they are, and shows a long transcript again
// in half the time.
const canSkip =
  Platform.OS === 'web' &&
  typeof CSS !== 'undefined' &&
  CSS.supports('content-visibility', 'hidden')
const SKIPPED = {
  position: 'absolute',
  left: 0,
  right: 0,
  contentVisibility: 'hidden',
} as ViewStyle

const styles = StyleSheet.create({
  panel: { gap: spacing.xxl },
  hidden: canSkip ? SKIPPED : { display: 'none' },
})
