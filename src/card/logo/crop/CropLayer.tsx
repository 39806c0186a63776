import { Image } from 'expo-image'
import { Platform, StyleSheet, View } from 'react-native'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'

import type { ImageToCrop } from '../logoFlow'
import { fitScale } from './cropGeometry'
import type { MovingView } from './useCropView'

type CropLayerProps = { image: ImageToCrop; box: number; view: MovingView; faint?: boolean }

/** The image as it lies in a square of any size: the same part in the frame as in a small preview. */
export function CropLayer({ image, box, view, faint = false }: CropLayerProps) {
  const scale = fitScale(image, box)
  const moved = useAnimatedStyle(() => ({
    transform: [
      { translateX: view.x.get() * box },
      { translateY: view.y.get() * box },
      { scale: view.zoom.get() },
    ],
  }))
  return (
    <View aria-hidden style={[styles.box, { width: box, height: box }]}>
      <Animated.View
        style={[
          { width: image.width * scale, height: image.height * scale },
          faint && styles.faint,
          moved,
        ]}
      >
        <Image
          source={{ uri: image.uri }}
          contentFit="fill"
          // An iPhone would keep only the pixels of the unzoomed size.
          allowDownscaling={Platform.OS !== 'ios'}
          cachePolicy="memory"
          style={styles.image}
        />
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  faint: { opacity: 0.25 },
  image: { width: '100%', height: '100%' },
})
