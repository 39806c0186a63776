import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Fact } from '@/foundations/api/meetingRecords'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { useMeetingFacts } from '@/people/facts/factQueries'
import {
  confirmedLabel,
  type FactMention,
  factSentence,
  quoted,
  reviewHeadline,
  splitReviewFacts,
} from '@/people/facts/factWording'
import { MentionRows } from '@/people/facts/MentionRows'
import { type FactActions, meetingTarget, useFactActions } from '@/people/facts/useFactActions'
import { useFactSheet } from '@/people/facts/useFactSheet'
import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { Panel } from '@/ui/lists/Panel'
import { AppText } from '@/ui/text/AppText'
import { FoldIcon } from '@/ui/text/FoldIcon'
import { Icon } from '@/ui/text/Icon'
import { hitSize, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export type ReviewCardProps = {
  meetingId: string
  zone: string
  now: Date
  /** Shows the line that a fact came from. */
  onOpenTranscript: (fact: Fact) => void
}

/** What Orvo learnt about people in one meeting, for the user to confirm or refuse. */
export function ReviewCard({ meetingId, zone, now, onOpenTranscript }: ReviewCardProps) {
  const { data } = useMeetingFacts(meetingId)
  const facts = data?.facts ?? []
  const actions = useFactActions()
  const sheet = useFactSheet(facts, { actions, zone, now, onOpenTranscript })
  const [isUnfolded, setUnfolded] = useState(false)

  // A sheet that is open stays so, even when its list has gone.
  if (!data?.access.available || facts.length === 0) return sheet.element

  const { toCheck, confirmed } = splitReviewFacts(facts)
  const canFold = toCheck.length > 0 && confirmed.length > 0
  const listed = canFold && !isUnfolded ? toCheck : [...toCheck, ...confirmed]
  const today = calendarDateInZone(now, zone)
  return (
    <Panel variant="plain" style={styles.card}>
      <View style={styles.head}>
        <AppText variant="label" accessibilityRole="header" style={styles.headline}>
          {reviewHeadline(facts)}
        </AppText>
        {toCheck.length > 1 ? (
          <View style={styles.confirmAll}>
            <Button
              label="Confirm all"
              variant="ghost"
              size="small"
              block={false}
              accessibilityLabel={`Confirm all ${toCheck.length} things`}
              disabled={actions.busy.size > 0}
              loading={actions.busy.has(meetingTarget(meetingId))}
              onPress={() => void actions.run({ kind: 'confirmAll', meetingId })}
            />
          </View>
        ) : null}
      </View>
      {facts.some(({ speakersGuessed }) => speakersGuessed) ? (
        <AppText variant="small" tone="muted">
          Speaker names are a best guess.
        </AppText>
      ) : null}
      {listed.map((fact) => (
        <ReviewedFact
          key={fact.id}
          fact={fact}
          sentence={factSentence(fact, today)}
          actions={actions}
          onOpen={() => sheet.open(fact.id)}
          onLink={(mention) => sheet.link(fact, mention)}
        />
      ))}
      {canFold ? (
        <ConfirmedFold
          label={confirmedLabel(confirmed.length)}
          isUnfolded={isUnfolded}
          onPress={() => setUnfolded(!isUnfolded)}
        />
      ) : null}
      {sheet.element}
    </Panel>
  )
}

type ReviewedFactProps = {
  fact: Fact
  sentence: string
  actions: FactActions
  onOpen: () => void
  onLink: (mention: FactMention) => void
}

function ReviewedFact({ fact, sentence, actions, onOpen, onLink }: ReviewedFactProps) {
  const { colors } = useTheme()
  const isToCheck = fact.status === 'suggested'
  const anyBusy = actions.busy.size > 0
  const mark = (status: 'confirmed' | 'rejected') =>
    void actions.run({ kind: 'update', factId: fact.id, patch: { status } })
  return (
    <View style={[styles.fact, { borderTopColor: colors.line }]}>
      <PressArea
        accessibilityRole="button"
        accessibilityLabel={`${sentence}. Shows where this came from`}
        // The next one gets the focus of one that was refused.
        dataSet={{ orvoListRow: '' }}
        onPress={onOpen}
        style={({ pressed }) => [styles.opener, pressed && styles.pressed]}
      >
        <View style={styles.sentence}>
          <AppText variant="bodyStrong" style={styles.words}>
            {sentence}
          </AppText>
          {isToCheck ? null : (
            <Icon name="checkmark.circle.fill" size={18} color={colors.orvo} fallback="✓" />
          )}
        </View>
        <AppText variant="small" tone="muted" style={styles.quote}>
          {quoted(fact.receipt.quote)}
        </AppText>
      </PressArea>
      <MentionRows fact={fact} actions={actions} onLink={onLink} />
      {isToCheck ? (
        <View style={styles.choices}>
          <Button
            label="Confirm"
            size="small"
            block={false}
            accessibilityLabel={`Confirm: ${sentence}`}
            disabled={anyBusy}
            loading={actions.busy.has(fact.id)}
            onPress={() => mark('confirmed')}
          />
          <Button
            label="Not right"
            variant="ghost"
            size="small"
            block={false}
            accessibilityLabel={`Not right: ${sentence}`}
            disabled={anyBusy}
            onPress={() => mark('rejected')}
          />
        </View>
      ) : null}
    </View>
  )
}

type ConfirmedFoldProps = { label: string; isUnfolded: boolean; onPress: () => void }

function ConfirmedFold({ label, isUnfolded, onPress }: ConfirmedFoldProps) {
  const { colors } = useTheme()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ expanded: isUnfolded }}
      onPress={onPress}
      style={[styles.fold, { borderTopColor: colors.line }]}
    >
      <AppText variant="small" tone="muted">
        {label}
      </AppText>
      <FoldIcon isOpen={isUnfolded} size={14} />
    </PressArea>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  headline: { flex: 1 },
  // Its label ends where the lines below do.
  confirmAll: { marginRight: -(spacing.sm + 2) },
  fact: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: spacing.sm, gap: spacing.sm },
  opener: { minHeight: hitSize, gap: spacing.xs },
  pressed: { opacity: 0.7 },
  sentence: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  words: { flexShrink: 1, minWidth: 0 },
  quote: { maxWidth: TEXT_MEASURE },
  choices: { flexDirection: 'row', gap: spacing.sm, paddingBottom: spacing.xs },
  fold: {
    minHeight: hitSize,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
})
