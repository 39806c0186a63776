import { Platform, StyleSheet, View, type ViewProps } from 'react-native'
import { Gesture, GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler'

import { capitalised } from '@/foundations/words/capitalised'
import { colors as schemes, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { ImageToCrop } from '../logoFlow'
import type { LogoNoun } from '../logoNoun'
import { CropLayer } from './CropLayer'
import type { CropControl } from './useCropView'

/** Corners of a logo, as a share of its side. */
export const LOGO_CORNER_RATIO = 0.25

const SPOKEN_ZOOM_STEPS = 8
const KEY_STEP_IN_FRAMES = 1 / 32

type CropStageProps = { image: ImageToCrop; noun: LogoNoun; frame: number; control: CropControl }

/** The image behind the frame, moved by hand. */
export function CropStage({ image, noun, frame, control }: CropStageProps) {
  const { colors } = useTheme()
  const corners = { borderRadius: frame * LOGO_CORNER_RATIO }
  const square = { width: frame, height: frame }
  return (
    // A modal has a root of its own, which must be one for gestures too.
    <GestureHandlerRootView style={styles.root}>
      <GestureDetector gesture={handsOn(control, frame)}>
        <View
          {...(Platform.OS === 'web' ? byKeys(control, noun) : byScreenReader(control, noun))}
          style={[
            styles.stage,
            {
              height: frame + 2 * spacing.xl,
              backgroundColor: colors.panel,
              borderColor: colors.line,
            },
          ]}
        >
          <CropLayer image={image} box={frame} view={control.moving} faint />
          <View style={[styles.frame, square, corners, { backgroundColor: schemes.light.surface }]}>
            <CropLayer image={image} box={frame} view={control.moving} />
          </View>
          <View style={[styles.outline, square, corners, { borderColor: colors.orvo }]} />
        </View>
      </GestureDetector>
    </GestureHandlerRootView>
  )
}

function handsOn(control: CropControl, frame: number) {
  const drag = Gesture.Pan()
    .runOnJS(true)
    .onChange(({ changeX, changeY }) => control.moveBy(changeX / frame, changeY / frame))
  const pinch = Gesture.Pinch()
    .runOnJS(true)
    .onChange(({ scaleChange }) => control.zoomTo(control.zoom() * scaleChange))
  const doubleTap = Gesture.Tap()
    .runOnJS(true)
    .numberOfTaps(2)
    // Or two short drags in a row would count as taps, and undo themselves.
    .maxDistance(10)
    .maxDuration(250)
    .withTestId('crop-reset')
    .onEnd((_event, succeeded) => {
      if (succeeded) control.reset()
    })
  return Gesture.Simultaneous(drag, pinch, doubleTap)
}

function byScreenReader({ range, zoom, zoomTo }: CropControl, noun: LogoNoun): ViewProps {
  const step = (range.max - range.min) / SPOKEN_ZOOM_STEPS
  return {
    accessible: true,
    accessibilityRole: 'adjustable',
    accessibilityLabel: `${capitalised(noun)} zoom`,
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }) =>
      zoomTo(zoom() + (nativeEvent.actionName === 'increment' ? step : -step), true),
  }
}

/** In a browser the slider zooms, and the arrow keys do what a drag does. */
function byKeys(control: CropControl, noun: LogoNoun): ViewProps {
  const moves: Readonly<Record<string, readonly [number, number]>> = {
    ArrowLeft: [-1, 0],
    ArrowRight: [1, 0],
    ArrowUp: [0, -1],
    ArrowDown: [0, 1],
  }
  const keys = {
    tabIndex: 0,
    role: 'application',
    'aria-label': `${capitalised(noun)} position, moved with the arrow keys`,
    onKeyDown: (event: { key: string; preventDefault: () => void }) => {
      const move = moves[event.key]
      if (!move) return
      event.preventDefault()
      control.moveBy(move[0] * KEY_STEP_IN_FRAMES, move[1] * KEY_STEP_IN_FRAMES)
    },
  }
  return keys as ViewProps
}

const styles = StyleSheet.create({
  // As tall as the stage; without a style of its own it fills the screen.
  root: { width: '100%' },
  stage: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    ...(Platform.OS === 'web' ? ({ cursor: 'grab' } as object) : null),
  },
  frame: { position: 'absolute', overflow: 'hidden', pointerEvents: 'none' },
  outline: { position: 'absolute', borderWidth: 2, pointerEvents: 'none' },
})
