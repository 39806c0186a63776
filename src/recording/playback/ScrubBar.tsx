import { useState } from 'react'
import {
  type GestureResponderEvent,
  Platform,
  StyleSheet,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native'

import { hitSize, radius } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { spokenPosition } from './playbackWording'

/** How far one step of a screen reader or an arrow key goes. */
export const SCRUB_STEP_SECONDS = 5

const THUMB_SIZE = 14

export type ScrubBarProps = {
  position: number
  duration: number | null
  disabled?: boolean
  /** Called once for each drag, at its end. */
  onSeek: (seconds: number) => void
}

export function ScrubBar({ position, duration, disabled = false, onSeek }: ScrubBarProps) {
  const { colors } = useTheme()
  const [width, setWidth] = useState(0)
  const [dragged, setDragged] = useState<number | null>(null)

  const total = duration !== null && duration > 0 ? duration : 0
  const within = (seconds: number) => Math.min(Math.max(0, seconds), total)
  const usable = !disabled && total > 0
  const shown = dragged ?? within(position)
  const percent = total > 0 ? (shown / total) * 100 : 0

  const touched = ({ nativeEvent }: GestureResponderEvent) =>
    width > 0 ? within((nativeEvent.locationX / width) * total) : shown
  const drag = (event: GestureResponderEvent) => setDragged(touched(event))
  const step = (seconds: number) => onSeek(within(shown + seconds))

  return (
    <View
      accessible
      focusable={usable}
      accessibilityRole="adjustable"
      accessibilityLabel="Position in the recording"
      accessibilityState={{ disabled: !usable }}
      aria-disabled={!usable}
      aria-valuemin={0}
      aria-valuemax={Math.round(total)}
      aria-valuenow={Math.round(shown)}
      aria-valuetext={spokenPosition(shown, duration)}
      {...(usable && {
        accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
        onAccessibilityAction: ({ nativeEvent }) =>
          step(nativeEvent.actionName === 'increment' ? SCRUB_STEP_SECONDS : -SCRUB_STEP_SECONDS),
        ...arrowKeys(step),
      })}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => usable}
      onMoveShouldSetResponder={() => usable}
      onResponderTerminationRequest={() => false}
      onResponderGrant={drag}
      onResponderMove={drag}
      onResponderRelease={(event) => {
        setDragged(null)
        onSeek(touched(event))
      }}
      onResponderTerminate={() => setDragged(null)}
      style={styles.area}
    >
      {/* Phones tell the place of a touch within whatever was touched, so only the area may be. */}
      <View style={[styles.track, { backgroundColor: colors.line }]}>
        <View style={[styles.fill, { backgroundColor: colors.orvo, width: `${percent}%` }]} />
      </View>
      {total > 0 ? (
        <View
          style={[
            styles.thumb,
            { backgroundColor: colors.orvo, left: `${percent}%`, opacity: usable ? 1 : 0.4 },
          ]}
        />
      ) : null}
    </View>
  )
}

/** Browsers have no steps of a screen reader; their sliders answer to the arrow keys. */
function arrowKeys(step: (seconds: number) => void): ViewProps {
  if (Platform.OS !== 'web') return {}
  const steps: Readonly<Record<string, number>> = {
    ArrowRight: SCRUB_STEP_SECONDS,
    ArrowUp: SCRUB_STEP_SECONDS,
    ArrowLeft: -SCRUB_STEP_SECONDS,
    ArrowDown: -SCRUB_STEP_SECONDS,
  }
  const onKeyDown = (event: { key: string; preventDefault: () => void }) => {
    const seconds = steps[event.key]
    if (seconds === undefined) return
    event.preventDefault()
    step(seconds)
  }
  return { onKeyDown } as ViewProps
}

// A browser would else select the page's text under a dragging hand.
const NOT_SELECTING = { userSelect: 'none' } as ViewStyle

const styles = StyleSheet.create({
  area: {
    flex: 1,
    height: hitSize,
    justifyContent: 'center',
    ...(Platform.OS === 'web' ? NOT_SELECTING : null),
  },
  track: { height: 4, borderRadius: radius.pill, overflow: 'hidden', pointerEvents: 'none' },
  fill: { height: 4, borderRadius: radius.pill },
  thumb: {
    position: 'absolute',
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: THUMB_SIZE / 2,
    marginLeft: -THUMB_SIZE / 2,
    top: (hitSize - THUMB_SIZE) / 2,
    pointerEvents: 'none',
  },
})
