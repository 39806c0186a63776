import { memo } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { turnTime } from '@/foundations/time/turnTime'
import { PressArea } from '@/ui/controls/PressArea'
import { arrival } from '@/ui/focus/elements'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { QuotedText } from './QuotedText'
import type { TranscriptTurn } from './transcriptModel'

type TurnBlockProps = {
  index: number
  turn: TranscriptTurn
  name: string
  /** Somebody was sent here; `quote` are the words they should see. */
  quoted: boolean
  quote: string | null
  heard: boolean
  canPlay: boolean
  canRename: boolean
  onName: (speaker: string) => void
  onPlay: (seconds: number) => void
  register: (index: number, view: View | null) => void
  onQuotedLayout?: () => void
}

/** One turn of a transcript. Only the turn being heard changes while it plays, not the hundreds around it. */
export const TurnBlock = memo(function TurnBlock(block: TurnBlockProps) {
  const { index, turn, name, quoted, quote, heard, register } = block
  const { colors } = useTheme()
  return (
    <View
      ref={(view) => register(index, view)}
      onLayout={quoted ? block.onQuotedLayout : undefined}
      style={[styles.turn, quoted && { backgroundColor: colors.orvoSoft }]}
      {...(quoted && { role: 'group', accessibilityLabel: 'The quoted line', ...arrival })}
    >
      {heard ? <View style={[styles.bar, { backgroundColor: colors.orvo }]} /> : null}
      <View style={styles.head}>
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={`Change speaker ${name}`}
          disabled={!block.canRename}
          hitSlop={SLOP}
          onPress={() => block.onName(turn.speaker)}
          style={({ pressed }) => [styles.name, pressed && styles.pressed]}
        >
          <AppText variant="smallStrong" tone="brand" numberOfLines={1}>
            {name}
          </AppText>
        </PressArea>
        <StartTime {...block} />
      </View>
      {quoted ? <QuotedText text={turn.text} quote={quote} /> : <AppText>{turn.text}</AppText>}
    </View>
  )
})

function StartTime({ turn: { startSeconds }, heard, canPlay, onPlay }: TurnBlockProps) {
  const { colors } = useTheme()
  if (startSeconds === null) return null
  const time = turnTime(startSeconds)
  if (!canPlay) {
    return (
      <AppText variant="caption" tone="muted" style={styles.digits}>
        {time}
      </AppText>
    )
  }
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={`Play from ${time}`}
      accessibilityState={{ selected: heard }}
      {...(heard && Platform.OS === 'web' ? { 'aria-current': 'true' } : null)}
      hitSlop={SLOP}
      onPress={() => onPlay(startSeconds)}
      style={({ pressed }) => [styles.time, pressed && styles.pressed]}
    >
      <Icon name="play.fill" size={10} color={heard ? colors.orvo : colors.muted} fallback="▸" />
      <AppText variant="caption" tone={heard ? 'brand' : 'muted'} style={styles.digits}>
        {time}
      </AppText>
    </PressArea>
  )
}

const SLOP = { top: 12, bottom: 12, left: spacing.xs, right: spacing.sm }

const styles = StyleSheet.create({
  turn: {
    maxWidth: TEXT_MEASURE + 2 * spacing.sm,
    // The text lines up with the heading above; marks and backgrounds stand out around it.
    marginLeft: -spacing.sm,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    gap: spacing.xxs,
    borderRadius: radius.md,
  },
  bar: {
    position: 'absolute',
    left: 0,
    top: spacing.xs,
    bottom: spacing.xs,
    width: 3,
    borderRadius: 2,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  name: { flexShrink: 1, minWidth: 0 },
  time: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  digits: { fontVariant: ['tabular-nums'] },
  pressed: { opacity: 0.6 },
})
