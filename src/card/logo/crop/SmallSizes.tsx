import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { colors as schemes, spacing } from '@/ui/theme/tokens'

import type { ImageToCrop } from '../logoFlow'
import { CropLayer } from './CropLayer'
import { LOGO_CORNER_RATIO } from './CropStage'
import type { MovingView } from './useCropView'

/** Where a logo is seen, and how large, in points. */
export const CROP_PREVIEW_SIZES = [
  { size: 52, caption: 'My card' },
  { size: 40, caption: 'Lists' },
  { size: 22, caption: 'Header' },
] as const

/** The chosen part at the sizes of the app, on a light and on a dark page. */
export const SmallSizes = ({ image, view }: { image: ImageToCrop; view: MovingView }) => (
  <View style={styles.row}>
    {CROP_PREVIEW_SIZES.map(({ size, caption }) => (
      <View key={caption} style={styles.column}>
        <View style={styles.pair}>
          {[schemes.light, schemes.dark].map((scheme) => (
            <View
              key={scheme.surface}
              style={[
                styles.preview,
                {
                  width: size,
                  height: size,
                  borderRadius: size * LOGO_CORNER_RATIO,
                  backgroundColor: scheme.surface,
                },
                scheme === schemes.light && {
                  borderWidth: StyleSheet.hairlineWidth,
                  borderColor: scheme.line,
                },
              ]}
            >
              <CropLayer image={image} box={size} view={view} />
            </View>
          ))}
        </View>
        <AppText variant="caption" tone="muted">
          {caption}
        </AppText>
      </View>
    ))}
  </View>
)

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-around', alignItems: 'flex-end' },
  column: { alignItems: 'center', gap: spacing.xs },
  pair: { flexDirection: 'row', gap: spacing.sm },
  preview: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
})
