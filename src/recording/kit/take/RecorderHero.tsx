import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'

import { formatElapsed } from '@/foundations/time/lengths'
import { useReduceMotion } from '@/ui/controls/useReduceMotion'
import { useNativeDriver } from '@/ui/sheet/SheetCloser'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { WAVEFORM_BAR_COUNT } from '../../recorder/metering'

export type RecorderHeroProps = { status?: ReactNode; caption?: string; children: ReactNode }

export function RecorderHero({ status, caption, children }: RecorderHeroProps) {
  return (
    <View style={styles.hero}>
      {status === undefined ? null : <View style={styles.status}>{status}</View>}
      {children}
      {caption ? (
        <AppText variant="caption" tone="muted" align="center">
          {caption}
        </AppText>
      ) : null}
    </View>
  )
}

export function BigTimer({ elapsedMs, label }: { elapsedMs: number; label?: string }) {
  const time = formatElapsed(elapsedMs)
  return (
    <AppText
      variant="display"
      align="center"
      accessibilityRole="timer"
      accessibilityLabel={label ? `${label} ${time}` : time}
    >
      {time}
    </AppText>
  )
}

const SILENT_BAR = 3
const FULL_BAR = 36

/** `levels` run from 0 to 1, the newest at the right end. */
export function Waveform({
  levels,
  muted = false,
}: {
  levels: readonly number[]
  muted?: boolean
}) {
  const { colors } = useTheme()
  const shown = levels.slice(-WAVEFORM_BAR_COUNT)
  const bars = [...Array<number>(WAVEFORM_BAR_COUNT - shown.length).fill(0), ...shown]
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.wave}>
      {bars.map((level, place) => (
        <View
          key={place}
          style={[
            styles.bar,
            {
              height: SILENT_BAR + (FULL_BAR - SILENT_BAR) * level,
              backgroundColor: muted || level === 0 ? colors.border : colors.orvo,
            },
          ]}
        />
      ))}
    </View>
  )
}

const PULSE_MS = 600

/** Pulses while it records; stands still in the colour of a warning while it does not. */
export function RecDot({ active }: { active: boolean }) {
  const { colors } = useTheme()
  const reduceMotion = useReduceMotion('recording')
  const [opacity] = useState(() => new Animated.Value(1))
  const pulses = active && !reduceMotion

  useEffect(() => {
    if (!pulses) return
    const fadeTo = (toValue: number) =>
      Animated.timing(opacity, {
        toValue,
        duration: PULSE_MS,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver,
      })
    const pulse = Animated.loop(Animated.sequence([fadeTo(0.25), fadeTo(1)]))
    pulse.start()
    return () => {
      pulse.stop()
      opacity.setValue(1)
    }
  }, [pulses, opacity])

  return (
    <Animated.View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.dot, { backgroundColor: active ? colors.recording : colors.warn, opacity }]}
    />
  )
}

const styles = StyleSheet.create({
  hero: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.lg },
  status: { minHeight: 20, justifyContent: 'center' },
  wave: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: FULL_BAR,
    gap: 4,
  },
  bar: { width: 3, borderRadius: radius.pill },
  dot: { width: 10, height: 10, borderRadius: 5 },
})
