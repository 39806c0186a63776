import { StyleSheet, View } from 'react-native'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { Panel } from '@/ui/lists/Panel'
import { AppText, type TextTone } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { type StepWord, workflowStatus } from '../meetingProgress'

const TONES: Record<StepWord, TextTone> = {
  Failed: 'bad',
  Working: 'warn',
  Writing: 'warn',
  Waiting: 'muted',
  Pending: 'muted',
  None: 'muted',
  Ready: 'ink',
  Drafted: 'ink',
  Sent: 'ink',
}

export function workflowIsSettled(detail: MeetingDetail): boolean {
  const steps = workflowStatus(detail)
  return (
    steps?.transcript === 'Ready' &&
    steps.recap === 'Ready' &&
    (steps.followup === 'Drafted' || steps.followup === 'Sent')
  )
}

/** The three steps to a finished recap; nothing for a meeting whose state this build does not know. */
export function WorkflowStatus({ detail }: { detail: MeetingDetail }) {
  const steps = workflowStatus(detail)
  if (!steps) return null
  return (
    <Panel>
      <View style={styles.steps}>
        <Step label="Transcript" word={steps.transcript} />
        <Step label="Recap" word={steps.recap} />
        <Step label="Follow-up" word={steps.followup} />
      </View>
    </Panel>
  )
}

const Step = ({ label, word }: { label: string; word?: StepWord }) => (
  <View accessible accessibilityLabel={word ? `${label}: ${word}` : label} style={styles.step}>
    <AppText variant="caption" tone="muted">
      {label}
    </AppText>
    {word ? (
      <AppText variant="smallStrong" tone={TONES[word]}>
        {word}
      </AppText>
    ) : null}
  </View>
)

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', gap: spacing.sm },
  step: { flex: 1, minWidth: 0 },
})
