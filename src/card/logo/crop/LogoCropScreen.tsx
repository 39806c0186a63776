import { useState } from 'react'
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native'

import { capitalised } from '@/foundations/words/capitalised'
import type { ImagePart } from '@/platform/pictures/imageEditor.types'
import { Button } from '@/ui/controls/Button'
import { PressArea } from '@/ui/controls/PressArea'
import { Screen } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'
import { hitSize, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import type { ImageToCrop } from '../logoFlow'
import type { LogoNoun } from '../logoNoun'
import { CropStage } from './CropStage'
import { SmallSizes } from './SmallSizes'
import { useCropView } from './useCropView'
import { ZoomSlider } from './ZoomSlider'

export type LogoCropScreenProps = {
  image: ImageToCrop
  noun: LogoNoun
  note: string | null
  onCancel: () => void
  onUse: (part: ImagePart) => void
}

/** In points. A browser's window can be too low for all of it, as on a phone held sideways. */
const LOW_WINDOW = 650

/** Moves and zooms an image in a frame; what the frame shows becomes the logo. */
export function LogoCropScreen({ image, noun, note, onCancel, onUse }: LogoCropScreenProps) {
  const { colors } = useTheme()
  const screen = useWindowDimensions()
  const frame = frameSide(screen)
  const control = useCropView(image, noun)
  const [showsSmall, setShowsSmall] = useState(false)
  return (
    <Screen
      scroll={Platform.OS === 'web' && screen.height < LOW_WINDOW}
      edges={['top', 'bottom']}
      contentStyle={styles.page}
    >
      <View style={styles.texts}>
        <AppText variant="heading" accessibilityRole="header">
          Move and zoom
        </AppText>
        <AppText variant="small" tone="muted">
          Drag to move. Pinch to zoom. Double-tap to reset.
        </AppText>
        {note ? (
          <AppText variant="small" tone="muted">
            {note}
          </AppText>
        ) : null}
      </View>
      <CropStage image={image} noun={noun} frame={frame} control={control} />
      <ZoomSlider control={control} label={`${capitalised(noun)} zoom`} color={colors.orvo} />
      <PressArea
        accessibilityRole="button"
        accessibilityState={{ expanded: showsSmall }}
        onPress={() => setShowsSmall(!showsSmall)}
        style={({ pressed }) => [styles.toggle, pressed && styles.pressed]}
      >
        <AppText variant="smallStrong" tone="orvo">
          {showsSmall ? 'Hide small sizes' : 'Show small sizes'}
        </AppText>
      </PressArea>
      {showsSmall ? <SmallSizes image={image} view={control.moving} /> : null}
      <View style={styles.space} />
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button label="Cancel" onPress={onCancel} />
        </View>
        <View style={styles.button}>
          <Button
            label={`Use ${noun}`}
            variant="primary"
            onPress={() => onUse(control.chosenPart())}
          />
        </View>
      </View>
    </Screen>
  )
}

/** As large as the rest of the screen allows, in points. */
function frameSide({ width, height }: { width: number; height: number }): number {
  const room = Math.min(Math.min(width, 560) - 2 * spacing.xl, 320, height - 430)
  return Math.round(Math.max(160, room))
}

const styles = StyleSheet.create({
  page: { flexGrow: 1 },
  texts: { gap: spacing.xs },
  toggle: { minHeight: hitSize, justifyContent: 'center', alignSelf: 'flex-start' },
  pressed: { opacity: 0.6 },
  space: { flex: 1 },
  buttons: { flexDirection: 'row', gap: spacing.md },
  button: { flex: 1 },
})
