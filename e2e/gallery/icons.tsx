import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { filledGlyphs, outlineGlyphs } from '@/ui/text/glyphs'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { GalleryPage, Row, Specimen } from '../galleryPage'

const NAMES = [...Object.keys(filledGlyphs), 'mic.fill', ...Object.keys(outlineGlyphs)]

export default function IconsPage() {
  const { colors } = useTheme()
  return (
    <GalleryPage title="Icons">
      <View style={styles.grid}>
        {[...NAMES, 'unknown.name'].map((name) => (
          <View key={name} style={styles.cell}>
            <Icon name={name} size={28} color={colors.ink} />
            <AppText
              variant="caption"
              tone="muted"
              align="center"
              numberOfLines={1}
              style={styles.name}
            >
              {name}
            </AppText>
          </View>
        ))}
      </View>
      <Specimen title="Sizes">
        <Row>
          {[14, 16, 20, 24, 32].map((size) => (
            <Icon key={size} name="calendar" size={size} color={colors.orvo} />
          ))}
        </Row>
      </Specimen>
    </GalleryPage>
  )
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.lg },
  name: { maxWidth: '100%' },
  cell: { width: 89, alignItems: 'center', gap: spacing.xs, paddingHorizontal: 2 },
})
