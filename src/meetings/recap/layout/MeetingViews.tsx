import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { useFocusWithin } from '@/ui/focus/useFocusWithin'
import type { MeetingLayout } from '@/ui/layout/contentColumn'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { RecapView } from '../recapTabs'
import { RecapTabPanel } from './RecapTabPanel'

type MeetingViewsProps = {
  view: RecapView
  layout: MeetingLayout
  /** What is to be done once there is a recap; until then the transcript follows what is said instead. */
  rail: ReactNode
  transcript: ReactNode
  children: ReactNode
}

/** The summary and the transcript as two views, and what is to be done: beside both, or under the summary. */
export function MeetingViews({ view, layout, rail, transcript, children }: MeetingViewsProps) {
  const { colors } = useTheme()
  const part = useFocusWithin()
  const panel = { current: view, plain: rail === null }
  const isBeside = layout.beside && rail !== null
  return (
    <View ref={part} style={isBeside && styles.row}>
      <View style={[styles.views, isBeside && [styles.document, { width: layout.doc }]]}>
        <RecapTabPanel tab="summary" {...panel}>
          {children}
          {rail && !isBeside ? (
            <>
              <View style={[styles.rule, { backgroundColor: colors.line }]} />
              {rail}
            </>
          ) : null}
        </RecapTabPanel>
        <RecapTabPanel tab="transcript" {...panel}>
          {transcript}
        </RecapTabPanel>
      </View>
      {isBeside ? (
        <View style={[styles.rail, { width: layout.rail, borderLeftColor: colors.line }]}>
          {rail}
        </View>
      ) : null}
    </View>
  )
}

const RULE_WIDTH = 1

const styles = StyleSheet.create({
  rule: { height: StyleSheet.hairlineWidth },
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
