import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { spacing } from '@/ui/theme/tokens'

import { panelId, type RecapView, tabId } from '../recapTabs'

type RecapTabPanelProps = {
  tab: RecapView
  /** The view on show. */
  current: RecapView
  /** There is no tab bar: the panel is an ordinary part of the page, and always on show. */
  plain: boolean
  children: ReactNode
}

/** Stays mounted while the other view is on show, with all that was opened or typed in it. */
export function RecapTabPanel({ tab, current, plain, children }: RecapTabPanelProps) {
  const isShown = plain || tab === current
  const tied =
    Platform.OS === 'web' && !plain
      ? { id: panelId(tab), role: 'tabpanel', 'aria-labelledby': tabId(tab) }
      : null
  return (
    <View
      {...(tied as object)}
      aria-hidden={!isShown}
      importantForAccessibility={isShown ? 'auto' : 'no-hide-descendants'}
      style={[styles.panel, !isShown && styles.hidden]}
    >
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { gap: spacing.xxl },
  hidden: { display: 'none' },
})
