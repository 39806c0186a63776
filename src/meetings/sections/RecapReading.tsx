import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ConversationRecap } from '@/foundations/api/meetingRecords'
import { bulletText, intentText, trimmed } from '@/meetings/handoff/recapCopies'
import { intentTagTone, splitKeyPoint } from '@/meetings/recap/recapText'
import { Chip } from '@/ui/controls/Chip'
import { CopyButton } from '@/ui/handoff/CopyButton'
import { DocSection } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { BulletRow } from './BulletRow'
import { PointList } from './PointList'
import { SummarySection } from './SummarySection'

export type RecapReadingProps = {
  content: ConversationRecap
  /** Stand in the summary's heading, before its copy button. */
  summaryTools?: ReactNode
}

/** What a conversation was about. */
export function RecapReading({ content, summaryTools }: RecapReadingProps) {
  return (
    <View style={styles.column}>
      <SummarySection text={content.tldr} tools={summaryTools} />
      <TheirIntent content={content} />
      <PointList kind="decided" label="Agreed" items={content.decisions} />
      <PointList kind="question" label="To confirm" items={content.openQuestions} />
      <KeyPoints points={content.keyPoints} />
    </View>
  )
}

function TheirIntent({ content }: { content: ConversationRecap }) {
  const tags = trimmed(content.theirIntent.tags)
  const text = content.theirIntent.text.trim()
  return (
    <DocSection
      label="Their intent"
      tools={<CopyButton what="their intent" text={() => intentText(content)} />}
    >
      {tags.length > 0 ? (
        <View style={styles.tags}>
          {tags.map((tag, index) => (
            <Chip key={index} label={tag} tone={intentTagTone(tag)} />
          ))}
        </View>
      ) : null}
      {text ? <AppText tone="inkSoft">{text}</AppText> : null}
      {tags.length === 0 && !text ? (
        <AppText tone="muted">Not clear from the conversation.</AppText>
      ) : null}
    </DocSection>
  )
}

function KeyPoints({ points = [] }: { points?: readonly string[] }) {
  if (points.length === 0) return null
  return (
    <DocSection
      label="Key points"
      tools={<CopyButton what="key points" text={() => bulletText(points)} />}
    >
      <View role="list" style={styles.points}>
        {points.map((point, index) => {
          const { topic, rest } = splitKeyPoint(point)
          return (
            <BulletRow key={index}>
              {topic ? <AppText variant="bodyStrong">{`${topic}: `}</AppText> : null}
              {rest}
            </BulletRow>
          )
        })}
      </View>
    </DocSection>
  )
}

const styles = StyleSheet.create({
  column: { gap: spacing.xxl },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
  points: { gap: spacing.sm },
})
