import { Image, StyleSheet, View } from 'react-native'

import { PressArea } from '../controls/PressArea'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { hitSize, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type SheetRowProps = {
  label: string
  detail?: string
  imageUrl?: string
  /** Drawn on a tile when there is no image; as a rule one letter. */
  initial?: string
  icon?: string
  selected?: boolean
  destructive?: boolean
  /** Set apart from the rows above it and muted: a way out rather than a choice. */
  quiet?: boolean
  onPress: () => void
}

export function SheetRow(row: SheetRowProps) {
  const { label, detail, selected, destructive = false, quiet = false, onPress } = row
  const { colors } = useTheme()
  const color = destructive ? colors.badText : quiet ? colors.muted : colors.ink
  return (
    <PressArea
      flush
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={selected === undefined ? undefined : { selected }}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        styles.row,
        quiet && [styles.quiet, { borderTopColor: colors.line }],
        (pressed || hovered) && { backgroundColor: colors.hover },
      ]}
    >
      <Mark {...row} color={color} />
      <View style={styles.texts}>
        <AppText variant={selected ? 'bodyStrong' : 'body'} numberOfLines={1} style={{ color }}>
          {label}
        </AppText>
        {detail ? (
          <AppText variant="small" tone="muted" numberOfLines={1}>
            {detail}
          </AppText>
        ) : null}
      </View>
      {selected ? <Icon name="checkmark" size={20} color={colors.orvo} fallback="✓" /> : null}
    </PressArea>
  )
}

function Mark({ imageUrl, initial, icon, color }: SheetRowProps & { color: string }) {
  const { colors } = useTheme()
  if (imageUrl) {
    return (
      <Image
        source={{ uri: imageUrl }}
        resizeMode="contain"
        accessibilityIgnoresInvertColors
        style={styles.image}
      />
    )
  }
  if (initial !== undefined) {
    return (
      <View style={[styles.image, styles.centred, { backgroundColor: colors.orvoSoft }]}>
        <AppText variant="bodyStrong" tone="orvo">
          {initial}
        </AppText>
      </View>
    )
  }
  if (!icon) return null
  return (
    <View style={[styles.image, styles.centred]}>
      <Icon name={icon} size={20} color={color} fallback="" />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    minHeight: hitSize + 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
  quiet: { marginTop: spacing.sm, borderTopWidth: StyleSheet.hairlineWidth },
  image: { width: 36, height: 36, borderRadius: radius.md },
  centred: { alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 1 },
})
