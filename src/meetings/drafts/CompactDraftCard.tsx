import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EmailDraft, WhatsAppDraft } from '@/foundations/api/meetingRecords'
import { ToolbarButton } from '@/ui/controls/ToolbarButton'
import { CopyButton } from '@/ui/handoff/CopyButton'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { ChannelTile, SendButton, SendOutcome, SentChip } from './DraftCardParts'
import {
  CHANNEL_NAME,
  draftLineLimit,
  draftPreview,
  draftRecipient,
  isShortRow,
} from './draftCardRules'
import type { DraftCardProps } from './draftChannel'
import { draftCopyText } from './handoffLinks'
import { useClippedText } from './useClippedText'

/** A draft in a narrow column, with little more than its first lines. */
export function CompactDraftCard(card: DraftCardProps) {
  const { channel, state, team = false } = card
  const { draft, missing, sentDay } = state
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <ChannelTile channel={channel} compact />
        <AppText variant="smallStrong" accessibilityRole="header">
          {CHANNEL_NAME[channel]}
        </AppText>
        <AppText variant="caption" tone="muted" numberOfLines={1} style={styles.recipient}>
          {draft ? draftRecipient(channel, draft.to, team) : ''}
        </AppText>
        <SentChip sentDay={sentDay} />
      </View>
      {draft ? (
        <DraftPreview {...card} draft={draft} />
      ) : (
        <AppText variant="small" tone="muted">
          {missing}
        </AppText>
      )}
    </View>
  )
}

function DraftPreview(card: DraftCardProps & { draft: EmailDraft | WhatsAppDraft }) {
  const { channel, draft, expanded = false, onToggleExpanded } = card
  const [rowWidth, setRowWidth] = useState<number | null>(null)
  const whole = 'body' in draft ? draft.body : draft.text
  const text = expanded ? whole : draftPreview(whole)
  const { isCut, props } = useClippedText(text, draftLineLimit(channel, true), expanded)
  const hasMoreButton = expanded || isCut
  const toggle = expanded ? 'Show less' : 'Show more'
  return (
    <>
      {'subject' in draft ? (
        <AppText variant="smallStrong" numberOfLines={expanded ? undefined : 1}>
          {draft.subject}
        </AppText>
      ) : null}
      <AppText variant="small" tone="inkSoft" {...props}>
        {text}
      </AppText>
      <View
        style={styles.actions}
        onLayout={({ nativeEvent: { layout } }) => {
          // A hidden panel has no width, which says nothing about its room.
          if (layout.width > 0) setRowWidth(layout.width)
        }}
      >
        <SendButton
          {...card}
          small
          label={isShortRow(rowWidth, channel, hasMoreButton) ? 'Send' : undefined}
        />
        <CopyButton
          text={() => draftCopyText(channel, draft)}
          what={`${CHANNEL_NAME[channel]} draft`}
        />
        {hasMoreButton && onToggleExpanded ? (
          <ToolbarButton
            icon={expanded ? 'chevron.up' : 'chevron.down'}
            label={toggle}
            accessibilityLabel={`${toggle} ${channel === 'email' ? 'email' : 'WhatsApp'}`}
            accessibilityState={{ expanded }}
            onPress={onToggleExpanded}
          />
        ) : null}
      </View>
      <SendOutcome {...card} small />
    </>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.xs },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  recipient: { flex: 1 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.xs,
    marginTop: spacing.xs,
  },
})
