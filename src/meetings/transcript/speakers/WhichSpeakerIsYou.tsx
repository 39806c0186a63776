import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Meeting, Transcript } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { turnTime } from '@/foundations/time/turnTime'
import { transcriptOwner } from '@/recording/playback/playbackWording'
import {
  usePlayable,
  usePlayMoment,
  useStopPlaybackOnClose,
} from '@/recording/playback/usePlayback'
import { Button } from '@/ui/controls/Button'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { Panel } from '@/ui/lists/Panel'
import { FailureNote } from '@/ui/states/Failure'
import { ActionSlot } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { ROWS_SHOWN, type SpeakerRow, shownRows, speakerRows, talkTimeLabel } from './speakerRules'
import { WHICH_SPEAKER_WORDING as WORDING } from './speakerWording'
import type { SpeakerAnswerHandle } from './useSpeakerAnswer'

export type WhichSpeakerIsYouProps = {
  transcript: Transcript
  meeting: Meeting
  answer: SpeakerAnswerHandle
}

/** Asks which of the voices is the user's, so that promises stand under the right person. */
export function WhichSpeakerIsYou({ transcript, meeting, answer }: WhichSpeakerIsYouProps) {
  const { colors } = useTheme()
  const owner = transcriptOwner(meeting.id)
  const canPlay = usePlayable(meeting.id).status === 'ready'
  const play = usePlayMoment()
  useStopPlaybackOnClose(owner)
  const [expanded, setExpanded] = useState(false)
  const { rows, assumedSpeaker } = speakerRows(transcript)
  const { target, running, error } = answer

  return (
    <Panel variant="plain" style={styles.panel}>
      <AppText variant="section" accessibilityRole="header">
        {WORDING.heading}
      </AppText>
      <AppText style={styles.measure}>
        {assumedSpeaker === null ? WORDING.intro : WORDING.introAssumed}
      </AppText>
      {shownRows(rows, expanded).map((row) => (
        <Row
          key={row.speaker}
          row={row}
          busy={running}
          running={target?.kind === 'speaker' && target.speaker === row.speaker}
          lineColor={colors.line}
          onThisIsMe={() => answer.answer({ kind: 'speaker', speaker: row.speaker })}
          onPlay={
            canPlay && row.sampleStartSeconds !== null
              ? () => play(meeting.id, row.sampleStartSeconds ?? 0, owner, meeting.durationSeconds)
              : null
          }
        />
      ))}
      {rows.length > ROWS_SHOWN ? (
        <ActionSlot>
          <Button
            variant="ghost"
            size="small"
            block={false}
            label={expanded ? WORDING.showFewer : WORDING.showAll(rows.length)}
            accessibilityState={{ expanded }}
            onPress={() => setExpanded(!expanded)}
          />
        </ActionSlot>
      ) : null}
      <ActionSlot>
        <Button
          variant="ghost"
          block={false}
          label={WORDING.noneIsMe}
          loading={target?.kind === 'none'}
          disabled={running}
          onPress={() => answer.answer({ kind: 'none' })}
        />
      </ActionSlot>
      {error ? <FailureNote>{`${WORDING.failed} ${userMessageFor(error)}`}</FailureNote> : null}
    </Panel>
  )
}

type RowProps = {
  row: SpeakerRow
  busy: boolean
  running: boolean
  lineColor: string
  onThisIsMe: () => void
  onPlay: (() => void) | null
}

export function Row({ row, busy, running, lineColor, onThisIsMe, onPlay }: RowProps) {
  const talkTime = talkTimeLabel(row.talkSeconds)
  return (
    <View style={[styles.row, { borderTopColor: lineColor }]}>
      <View style={styles.name}>
        <AppText variant="bodyStrong">{row.label}</AppText>
        {talkTime ? (
          <AppText variant="caption" tone="muted">
            {`· ${talkTime}`}
          </AppText>
        ) : null}
        {row.assumed ? (
          <AppText variant="caption" tone="brand">
            {`· ${WORDING.assumedRow}`}
          </AppText>
        ) : null}
      </View>
      {row.sample ? (
        <AppText tone="inkSoft" style={styles.measure}>
          {`“${row.sample}”`}
        </AppText>
      ) : null}
      <View style={styles.buttons}>
        <Button
          label={WORDING.thisIsMe}
          accessibilityLabel={`${WORDING.thisIsMe}: ${row.label}`}
          block={false}
          loading={running}
          disabled={busy}
          onPress={onThisIsMe}
        />
        {onPlay ? (
          <Button
            variant="quiet"
            icon="play.fill"
            block={false}
            label={WORDING.play}
            accessibilityLabel={`Play ${row.label} from ${turnTime(row.sampleStartSeconds ?? 0)}`}
            onPress={onPlay}
          />
        ) : null}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { gap: spacing.md },
  measure: { maxWidth: TEXT_MEASURE },
  row: {
    gap: spacing.sm,
    paddingTop: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  name: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: spacing.sm },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
})
