import { useFocusEffect } from 'expo-router'
import { useCallback } from 'react'
import { StyleSheet } from 'react-native'

import type { MeetingAudio } from '@/foundations/api/meetingRecords'
import { stopPlayback } from '@/recording/playback/playback'
import {
  keptRecordingLine,
  LISTEN_TO_RECORDING,
  recordingOwner,
  unavailableLine,
  YOUR_RECORDING,
} from '@/recording/playback/playbackWording'
import { PlayerBar } from '@/recording/playback/PlayerBar'
import {
  usePlayable,
  usePlaybackOf,
  usePlayMoment,
  useStopPlaybackOnClose,
} from '@/recording/playback/usePlayback'
import { Button } from '@/ui/controls/Button'
import { Panel } from '@/ui/lists/Panel'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

export type KeptRecordingProps = {
  meetingId: string
  audio: MeetingAudio | null
  zone: string
  /** The calendar date of now in that zone. */
  today: string
}

/** The whole recording of a meeting, to listen to from its start. */
export function KeptRecording({ meetingId, audio, zone, today }: KeptRecordingProps) {
  const owner = recordingOwner(meetingId)
  const playable = usePlayable(meetingId)
  const playback = usePlaybackOf(owner)
  const play = usePlayMoment()
  useStopPlaybackOnClose(owner)
  useFocusEffect(useCallback(() => () => stopPlayback(owner), [owner]))

  if (playable.status === 'unavailable') {
    const line = unavailableLine(playable.reason)
    return line ? (
      <AppText variant="small" tone="muted" align="center">
        {line}
      </AppText>
    ) : null
  }
  if (!audio && playable.status !== 'ready') return null
  const kept = audio && keptRecordingLine(audio, zone, today)
  return (
    <Panel label={YOUR_RECORDING} style={styles.panel}>
      {kept ? (
        <AppText variant="small" tone="muted">
          {kept}
        </AppText>
      ) : null}
      {playback && playback.phase !== 'unavailable' ? (
        <PlayerBar state={playback} />
      ) : (
        <Button
          label={LISTEN_TO_RECORDING}
          icon="play.fill"
          onPress={() => play(meetingId, 0, owner, audio?.durationSeconds)}
        />
      )}
    </Panel>
  )
}

const styles = StyleSheet.create({ panel: { alignSelf: 'stretch', gap: spacing.sm } })
