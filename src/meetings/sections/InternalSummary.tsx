import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { InternalRecap } from '@/foundations/api/meetingRecords'
import { trimmed } from '@/meetings/handoff/recapCopies'
import { spacing } from '@/ui/theme/tokens'

import { AbsentLists } from './AbsentLists'
import { PointList } from './PointList'
import { SummarySection } from './SummarySection'

export type InternalSummaryProps = {
  content: InternalRecap
  /** Stand in the summary's heading, before its copy button. */
  summaryTools?: ReactNode
}

/** What a team meeting came to. Its action items are a list of their own. */
export function InternalSummary({ content, summaryTools }: InternalSummaryProps) {
  const lists = [
    { kind: 'decided', label: 'Decisions', items: content.decisions },
    { kind: 'blocker', label: 'Blockers', items: content.blockers },
    { kind: 'question', label: 'Open questions', items: content.openQuestions },
  ] as const
  const absent = lists.filter(({ items }) => trimmed(items).length === 0)
  return (
    <View style={styles.column}>
      <SummarySection text={content.summary} tools={summaryTools} />
      {lists.map((list) => (
        <PointList key={list.kind} {...list} />
      ))}
      <AbsentLists labels={absent.map(({ label }) => label)} />
    </View>
  )
}

const styles = StyleSheet.create({ column: { gap: spacing.xxl } })
