import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { userMessageFor } from '@/foundations/errors/errorTexts'
import { Button } from '@/ui/controls/Button'
import { Panel } from '@/ui/lists/Panel'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { DraftCard } from './DraftCard'
import type { DraftChannelState } from './draftChannel'
import {
  type FollowupHandoff,
  type FollowupHandoffInput,
  useFollowupHandoff,
} from './useFollowupHandoff'

const DRAFTS_SIDE_BY_SIDE = 640
const TEAM_WHATSAPP_MISSING =
  'No WhatsApp message for this meeting. Writing the recap again can add one; your ticks, owners and dates stay with tasks it writes the same way.'

export type FollowupSectionProps = FollowupHandoffInput & {
  /** The recap is of a team meeting. */
  team: boolean
  /** One narrow column, as beside a recap. */
  compact: boolean
  /** The compact drafts that are open, as keys made of follow-up and channel. */
  expandedDrafts: ReadonlySet<string>
  onToggleDraft: (key: string) => void
}

/** The drafts that follow a meeting, or why there are none. */
export function FollowupSection(section: FollowupSectionProps) {
  const handoff = useFollowupHandoff(section)
  const { followup, blocked, loadError, reload } = handoff
  if (followup) return <Drafts {...section} handoff={handoff} followupId={followup.id} />

  const Container = section.compact ? View : Panel
  return (
    <Container style={styles.column}>
      {blocked !== null ? (
        <Line>{blocked}</Line>
      ) : loadError ? (
        <>
          <FailureNote>{`Could not load the drafts. ${userMessageFor(loadError)}`}</FailureNote>
          <Button
            label="Load drafts again"
            variant="ghost"
            block={false}
            onPress={() => void reload()}
          />
        </>
      ) : (
        <Line>Loading drafts…</Line>
      )}
      {section.summary?.status === 'failed' ? (
        <Line>Write again with feedback writes the drafts again.</Line>
      ) : null}
    </Container>
  )
}

const Line = ({ children }: { children: string }) => (
  <AppText variant="small" tone="muted">
    {children}
  </AppText>
)

type DraftsProps = FollowupSectionProps & { handoff: FollowupHandoff; followupId: string }

function Drafts(drafts: DraftsProps) {
  const { handoff, followupId, compact, expandedDrafts, onToggleDraft } = drafts
  const { busy } = handoff
  const team = drafts.team || handoff.isForAnother
  const { colors } = useTheme()
  const [width, setWidth] = useState(0)
  const email = handoff.channel('email')
  const whatsapp = withTeamReason(handoff.channel('whatsapp'), drafts.team)

  if (compact) {
    const unfolding = (channel: string) => {
      const key = `${followupId}:${channel}`
      return {
        expanded: expandedDrafts.has(key),
        onToggleExpanded: () => onToggleDraft(key),
      }
    }
    const card = { busy, team, compact }
    return (
      <View style={styles.column}>
        <DraftCard channel="email" state={email} {...card} {...unfolding('email')} />
        <View style={[styles.rule, { backgroundColor: colors.line }]} />
        <DraftCard channel="whatsapp" state={whatsapp} {...card} {...unfolding('whatsapp')} />
      </View>
    )
  }
  const sideBySide = width >= DRAFTS_SIDE_BY_SIDE
  return (
    <View
      style={[styles.column, sideBySide && styles.row]}
      onLayout={({ nativeEvent: { layout } }) => {
        // A hidden panel has no width.
        if (layout.width > 0) setWidth(layout.width)
      }}
    >
      <View style={sideBySide && styles.half}>
        <DraftCard channel="email" state={email} busy={busy} team={team} />
      </View>
      <View style={sideBySide && styles.half}>
        <DraftCard channel="whatsapp" state={whatsapp} busy={busy} team={team} />
      </View>
    </View>
  )
}

const withTeamReason = (state: DraftChannelState, team: boolean): DraftChannelState =>
  team && !state.draft ? { ...state, missing: TEAM_WHATSAPP_MISSING } : state

const styles = StyleSheet.create({
  column: { gap: spacing.md },
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  half: { flex: 1, minWidth: 0 },
  rule: { height: StyleSheet.hairlineWidth },
})
