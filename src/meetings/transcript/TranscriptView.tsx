import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Meeting, Transcript } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { ToolbarButton } from '@/ui/controls/ToolbarButton'
import { CopyButton } from '@/ui/handoff/CopyButton'
import { FailureLine } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { nobodyIsYou } from './speakers/speakerRules'
import { SpeakersChangedNotice } from './speakers/SpeakersChangedNotice'
import { useRelabelSpeaker } from './speakers/useRelabelSpeaker'
import { TranscriptHeader } from './TranscriptHeader'
import { TranscriptLines } from './TranscriptLines'
import {
  type TranscriptFocus,
  transcriptText,
  transcriptTurns,
  untimedParagraphs,
  userLabelIsTrusted,
} from './transcriptModel'
import {
  COPY_FAILED,
  TRANSCRIPT_HELPER_ASSUMED,
  TRANSCRIPT_HELPER_NOBODY,
  transcriptSummary,
  UNTIMED_TRANSCRIPT_NOTE,
} from './transcriptWording'
import { useHeardTurn } from './useHeardTurn'
import { useListOpen } from './useListOpen'
import { useQuotedTurn } from './useQuotedTurn'
import { useScrollToTurn } from './useScrollToTurn'

export type TranscriptViewProps = {
  transcript: Transcript
  meeting: Meeting
  hasRecap?: boolean
  /** A rewrite of the recap is running. */
  updating?: boolean
  /** The sentence for the user of a failed rewrite that was asked for because speakers changed. */
  updateError: string | null
  /** Asks for the recap to be written again with the corrected speakers. */
  onUpdateRecap: () => void
  focus?: TranscriptFocus | null
  /** Each rise takes the reader to the top of the page, away from what is heard. */
  timesToTop?: number
  initiallyOpen?: boolean
  /** The section is the one in view. */
  active?: boolean
  /** The recap screen tells of changed speakers itself. */
  updateShownAbove?: boolean
}

/** What was said: to read, to hear, to copy, and to put the right names to. */
export function TranscriptView({
  transcript,
  meeting,
  hasRecap = false,
  updating = false,
  updateError,
  onUpdateRecap,
  focus = null,
  timesToTop = 0,
  initiallyOpen = false,
  active = true,
  updateShownAbove = false,
}: TranscriptViewProps) {
  const { segments } = transcript
  const turns = transcriptTurns(segments)
  const { open, show, toggle } = useListOpen(initiallyOpen, focus?.nonce ?? null)
  const { registerTurn, scrollToTurn } = useScrollToTurn()
  const quoted = useQuotedTurn({ segments, focus, open, active, scrollToTurn })
  // Under the tabs of a finished recap it may play on out of sight.
  const isInSight = open && (active || !initiallyOpen)
  const { heard, playFrom } = useHeardTurn({
    meeting,
    turns,
    isInSight,
    active,
    timesToTop,
    quotedNonce: focus?.nonce ?? null,
    scrollToTurn,
  })
  const relabel = useRelabelSpeaker(meeting)
  const [copyFailed, setCopyFailed] = useState(false)

  const isUntimed = untimedParagraphs(transcript) !== null
  const namesAreGuessed = !isUntimed && !userLabelIsTrusted(transcript, meeting.source)
  const canRewrite =
    meeting.status === 'ready' ||
    (meeting.status === 'failed' && meeting.failureReason === 'recap_failed')

  return (
    <View style={styles.section}>
      <TranscriptHeader
        open={open}
        onToggle={toggle}
        summary={transcriptSummary(transcript, meeting)}
        tools={
          <>
            {namesAreGuessed ? (
              <ToolbarButton
                icon="person.2.fill"
                label="Check who's who"
                accessibilityLabel="Check who's who"
                onPress={show}
              />
            ) : null}
            <CopyButton
              what="transcript"
              text={() => transcriptText(transcript, meeting.source)}
              onResult={(copied) => setCopyFailed(!copied)}
            />
          </>
        }
      />
      {namesAreGuessed ? (
        <AppText variant="small" tone="muted">
          {nobodyIsYou(transcript, meeting) ? TRANSCRIPT_HELPER_NOBODY : TRANSCRIPT_HELPER_ASSUMED}
        </AppText>
      ) : null}
      {isUntimed ? (
        <AppText variant="small" tone="muted">
          {UNTIMED_TRANSCRIPT_NOTE}
        </AppText>
      ) : null}
      {copyFailed ? <FailureLine>{COPY_FAILED}</FailureLine> : null}
      {hasRecap && transcript.recapNeedsSpeakerUpdate && !updateShownAbove ? (
        <SpeakersChangedNotice
          working={meeting.status === 'recapping'}
          disabled={updating || relabel.saving || !canRewrite}
          error={updateError}
          onUpdate={onUpdateRecap}
        />
      ) : null}
      {relabel.error ? <FailureLine>{userMessageFor(relabel.error)}</FailureLine> : null}
      {open ? (
        <TranscriptLines
          transcript={transcript}
          meeting={meeting}
          turns={turns}
          heardTurn={heard}
          quotedTurn={quoted.turn}
          quote={focus?.quote ?? null}
          canRename={!relabel.saving}
          onName={relabel.ask}
          onPlay={playFrom}
          register={registerTurn}
          onQuotedLayout={quoted.bringIntoSight}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({ section: { gap: spacing.md } })
