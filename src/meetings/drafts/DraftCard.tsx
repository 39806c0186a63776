import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EmailDraft, WhatsAppDraft } from '@/foundations/api/meetingRecords'
import { Button } from '@/ui/controls/Button'
import { Panel } from '@/ui/lists/Panel'
import { ActionSlot } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { CompactDraftCard } from './CompactDraftCard'
import { ChannelTile, SendButton, SendOutcome, SentChip } from './DraftCardParts'
import { CHANNEL_NAME, draftLineLimit, draftRecipient } from './draftCardRules'
import type { DraftCardProps } from './draftChannel'
import { useClippedText } from './useClippedText'

/** A draft for one channel, with the button that hands it to its app. */
export const DraftCard = (card: DraftCardProps) =>
  card.compact ? <CompactDraftCard {...card} /> : <FullDraftCard {...card} />

function FullDraftCard(card: DraftCardProps) {
  const { channel, state } = card
  return (
    <Panel style={styles.card}>
      <View style={styles.header}>
        <ChannelTile channel={channel} compact={false} />
        <AppText variant="bodyStrong" accessibilityRole="header" style={styles.name}>
          {CHANNEL_NAME[channel]}
        </AppText>
        <SentChip sentDay={state.sentDay} />
      </View>
      {state.draft ? (
        <WholeDraft {...card} draft={state.draft} />
      ) : (
        <AppText variant="small" tone="muted">
          {state.missing}
        </AppText>
      )}
    </Panel>
  )
}

function WholeDraft(card: DraftCardProps & { draft: EmailDraft | WhatsAppDraft }) {
  const { channel, draft, team = false } = card
  const [expanded, setExpanded] = useState(false)
  const text = 'body' in draft ? draft.body : draft.text
  const { isCut, props } = useClippedText(text, draftLineLimit(channel), expanded)
  const toggle = expanded ? 'Show less' : 'Show more'
  return (
    <>
      <AppText variant="caption" tone="muted">
        {draftRecipient(channel, draft.to, team)}
      </AppText>
      {'subject' in draft ? <AppText variant="smallStrong">{draft.subject}</AppText> : null}
      <AppText {...props}>{text}</AppText>
      {isCut ? (
        <ActionSlot>
          <Button
            label={toggle}
            variant="ghost"
            size="small"
            block={false}
            accessibilityLabel={`${toggle} ${channel === 'email' ? 'email' : 'WhatsApp'}`}
            onPress={() => setExpanded(!expanded)}
          />
        </ActionSlot>
      ) : null}
      <SendButton {...card} />
      <SendOutcome {...card} />
    </>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  name: { flex: 1 },
})
