import { StyleSheet, View } from 'react-native'

import { stopPlayback } from '@/recording/playback/playback'
import { transcriptOwner } from '@/recording/playback/playbackWording'
import { PlayerBar, type PlayerBarState } from '@/recording/playback/PlayerBar'
import { usePlaybackOf } from '@/recording/playback/usePlayback'
import { PressArea } from '@/ui/controls/PressArea'
import { useFocusReturn } from '@/ui/focus/useFocusReturn'
import { Icon } from '@/ui/text/Icon'
import { hitSize, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

const WIDEST = 720

/** The player at the foot of a recap, while its transcript is heard. */
export function PlaybackDock({ meetingId }: { meetingId: string }) {
  const owner = transcriptOwner(meetingId)
  const playback = usePlaybackOf(owner)
  if (!playback || playback.phase === 'unavailable') return null
  return <Dock state={playback} onClose={() => stopPlayback(owner)} />
}

function Dock({ state, onClose }: { state: PlayerBarState; onClose: () => void }) {
  const { colors } = useTheme()
  useFocusReturn()
  return (
    <View style={[styles.dock, { backgroundColor: colors.surface, borderTopColor: colors.line }]}>
      <View style={styles.row}>
        <View style={styles.player}>
          <PlayerBar state={state} />
        </View>
        <PressArea
          accessibilityRole="button"
          accessibilityLabel="Close player"
          onPress={onClose}
          style={({ pressed }) => [styles.close, pressed && styles.pressed]}
        >
          <Icon name="xmark" size={18} color={colors.muted} fallback="×" />
        </PressArea>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  dock: {
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.xs,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    alignSelf: 'center',
    width: '100%',
    maxWidth: WIDEST,
  },
  player: { flex: 1, minWidth: 0 },
  close: { width: hitSize, height: hitSize, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
})
