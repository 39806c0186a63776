import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { MeetingDetail, PersonSummary, Recap } from '@/foundations/api/meetingRecords'
import { useFocusWithin } from '@/ui/focus/useFocusWithin'
import type { MeetingLayout } from '@/ui/layout/contentColumn'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { RecapLanguage } from '../rewrite/rewriteWording'
import { TranscriptSection } from '../TranscriptSection'
import type { RecapPage } from '../useRecapPage'
import { RecapRail } from './RecapRail'
import { RecapSummary } from './RecapSummary'
import { RecapTabPanel } from './RecapTabPanel'

export type FinishedRecapProps = {
  page: RecapPage
  detail: MeetingDetail
  recap: Recap
  layout: MeetingLayout
  onAddFeedback: (language: RecapLanguage | null) => void
  onSetNextStep: (person: PersonSummary) => void
}

/** The summary and the transcript as two views, and what is to be done: beside both, or under the summary. */
export function FinishedRecap(finished: FinishedRecapProps) {
  const { page, detail, layout } = finished
  const { colors } = useTheme()
  const { view } = page.tabs
  const rail = <RecapRail {...finished} />
  return (
    <Columns layout={layout} rail={rail}>
      <RecapTabPanel tab="summary" current={view}>
        <RecapSummary {...finished} />
        {layout.beside ? null : (
          <>
            <View style={[styles.rule, { backgroundColor: colors.line }]} />
            {rail}
          </>
        )}
      </RecapTabPanel>
      <RecapTabPanel tab="transcript" current={view}>
        <TranscriptSection page={page} detail={detail} />
      </RecapTabPanel>
    </Columns>
  )
}

type ColumnsProps = { layout: MeetingLayout; rail: ReactNode; children: ReactNode }

function Columns({ layout, rail, children }: ColumnsProps) {
  const { colors } = useTheme()
  const columns = useFocusWithin()
  return (
    <View ref={columns} style={layout.beside && styles.row}>
      <View style={layout.beside && [styles.document, { width: layout.doc }]}>{children}</View>
      {layout.beside ? (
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
