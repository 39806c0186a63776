import { type ReactNode, useId } from 'react'
import { StyleSheet, View } from 'react-native'

import type { MeetingLayout } from '@/ui/layout/contentColumn'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { RecapView } from '../recapTabs'
import { RecapTabPanel, shownIf } from './RecapTabPanel'

type MeetingViewsProps = {
  view: RecapView
  layout: MeetingLayout
  /** What there is to do once there is a recap; null before. */
  rail: ReactNode
  transcript: ReactNode
  /** The summary, or how the meeting stands without one. */
  children: ReactNode
}

/**
 * A recap and its transcript are two views, with the rail beside both or under the summary. Before there
 * is a recap, the transcript stands under the rest: in the same place, so that it stays open and plays on.
 * The rail too has one place at every width, so that resizing the window closes nothing opened in it.
 */
export function MeetingViews({ view, layout, rail, transcript, children }: MeetingViewsProps) {
  const { colors } = useTheme()
  const isBeside = layout.beside && rail !== null
  const railId = useId()
  const panel = { current: view, plain: rail === null }
  return (
    <View style={isBeside ? styles.row : styles.stacked}>
      <View style={[styles.views, isBeside && [styles.document, { width: layout.doc }]]}>
        <RecapTabPanel tab="summary" owns={isBeside ? undefined : railId} {...panel}>
          {children}
        </RecapTabPanel>
        <RecapTabPanel tab="transcript" {...panel}>
          {transcript}
        </RecapTabPanel>
      </View>
      {rail ? (
        <View id={railId} {...shownIf(isBeside || view === 'summary')}>
          <View
            style={
              isBeside
                ? [styles.rail, { width: layout.rail, borderLeftColor: colors.line }]
                : [styles.under, { borderTopColor: colors.line }]
            }
          >
            {rail}
          </View>
        </View>
      ) : null}
    </View>
  )
}

const RULE_WIDTH = 1

const styles = StyleSheet.create({
  stacked: { gap: spacing.xxl },
  under: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: spacing.xxl },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.xxl },
  views: { gap: spacing.xl },
  document: { flexShrink: 1, minWidth: 0 },
  // Its rule stands in the gap, so that its words keep the width of the rail.
  rail: {
    marginLeft: RULE_WIDTH - spacing.xl,
    paddingLeft: spacing.xl,
    paddingBottom: spacing.lg,
    borderLeftWidth: RULE_WIDTH,
    boxSizing: 'content-box',
  },
})
