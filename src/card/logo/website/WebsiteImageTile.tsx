import { Image } from 'expo-image'
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import type { WebsiteLogoCandidate } from '@/foundations/api/accountRecords'
import { Chip } from '@/ui/controls/Chip'
import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

type WebsiteImageTileProps = {
  candidate: WebsiteLogoCandidate
  /** Its place among the images, from 1. */
  number: number
  /** The image that is on its way, if any. */
  fetchingId: string | null
  onPress: () => void
}

export function WebsiteImageTile({
  candidate,
  number,
  fetchingId,
  onPress,
}: WebsiteImageTileProps) {
  const { colors } = useTheme()
  const { id, width, height, animated, previewDataUrl } = candidate
  const busy = fetchingId === id
  const disabled = fetchingId !== null
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={`Image ${number}, ${width} by ${height} pixels${animated ? ', animated' : ''}`}
      accessibilityState={{ busy, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        styles.tile,
        {
          backgroundColor: hovered && !disabled ? colors.hover : colors.surface,
          borderColor: colors.line,
        },
        (pressed || (disabled && !busy)) && styles.dimmed,
      ]}
    >
      <View aria-hidden style={styles.preview}>
        <Image
          source={{ uri: previewDataUrl }}
          contentFit="contain"
          style={StyleSheet.absoluteFill}
        />
        {busy ? (
          <View style={[StyleSheet.absoluteFill, styles.centred]}>
            <View
              style={[StyleSheet.absoluteFill, styles.veil, { backgroundColor: colors.surface }]}
            />
            <ActivityIndicator color={colors.orvo} />
          </View>
        ) : null}
      </View>
      <View style={styles.facts}>
        <AppText variant="caption" tone="muted">
          {width} × {height}
        </AppText>
        {animated ? <Chip label="Animated" tone="neutral" /> : null}
      </View>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  tile: {
    padding: spacing.md,
    gap: spacing.sm,
    borderWidth: 1,
    borderRadius: radius.md,
  },
  dimmed: { opacity: 0.5 },
  preview: { width: '100%', aspectRatio: 1 },
  centred: { alignItems: 'center', justifyContent: 'center' },
  veil: { opacity: 0.85 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
})
