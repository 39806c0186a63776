import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { hitSize, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { type PlaybackState, retryPlayback, seekPlayback, togglePlayback } from './playback'
import {
  canRetry,
  elapsedOfTotal,
  PLAYBACK_LOADING,
  PLAYBACK_TRY_AGAIN,
  problemLine,
} from './playbackWording'
import { ScrubBar } from './ScrubBar'

const SIGN_SIZE = 22

type Shown<Phase> = Extract<PlaybackState, { phase: Phase }>
export type PlayerBarState = Shown<'loading'> | Shown<'ready'> | Shown<'problem'>

export function PlayerBar({ state }: { state: PlayerBarState }) {
  if (state.phase === 'problem') return <Problem state={state} />
  const { phase, position, duration } = state
  return (
    <View style={styles.bar}>
      {phase === 'loading' ? <Loading /> : <PlayButton playing={state.playing} />}
      <ScrubBar
        position={position}
        duration={duration}
        disabled={phase === 'loading'}
        onSeek={seekPlayback}
      />
      <AppText variant="caption" tone="muted" align="right" style={styles.time}>
        {elapsedOfTotal(position, duration)}
      </AppText>
    </View>
  )
}

function Problem({ state: { problem, retryAfterMs } }: { state: Shown<'problem'> }) {
  const line = problemLine(problem, retryAfterMs)
  return (
    <View style={styles.problem}>
      {line ? <Note tone={problem === 'failed' ? 'bad' : 'muted'}>{line}</Note> : null}
      {canRetry(problem) ? (
        <Button label={PLAYBACK_TRY_AGAIN} variant="ghost" block={false} onPress={retryPlayback} />
      ) : null}
    </View>
  )
}

function Loading() {
  const { colors } = useTheme()
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={PLAYBACK_LOADING}
      style={styles.control}
    >
      <ActivityIndicator color={colors.orvo} />
    </View>
  )
}

function PlayButton({ playing }: { playing: boolean }) {
  const { colors } = useTheme()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={playing ? 'Pause' : 'Play'}
      onPress={togglePlayback}
      style={({ pressed }) => [styles.control, pressed && styles.pressed]}
    >
      <Icon
        name={playing ? 'pause.fill' : 'play.fill'}
        size={SIGN_SIZE}
        color={colors.orvo}
        fallback={playing ? 'Ⅱ' : '▶'}
      />
    </PressArea>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    alignSelf: 'stretch',
    // The sign, not the touch area around it, stands in line with the text above.
    marginLeft: (SIGN_SIZE - hitSize) / 2,
  },
  problem: { alignItems: 'flex-start', gap: spacing.xs },
  control: { width: hitSize, height: hitSize, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  time: { minWidth: 44, fontVariant: ['tabular-nums'] },
})
