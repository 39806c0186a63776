import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { AppText } from '../text/AppText'
import { type ColorKey, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type ChipTone = 'brand' | 'orvo' | 'warn' | 'bad' | 'neutral'

const TONES: Record<ChipTone, { fill: ColorKey; text: ColorKey }> = {
  brand: { fill: 'brandSoft', text: 'brandText' },
  // Green, not the wine red of the same name: this chip says that something went well.
  orvo: { fill: 'okSoft', text: 'okText' },
  warn: { fill: 'warnSoft', text: 'warnText' },
  bad: { fill: 'badSoft', text: 'badText' },
  neutral: { fill: 'panel', text: 'muted' },
}

export type ChipProps = { label: string; tone?: ChipTone; style?: StyleProp<ViewStyle> }

export function Chip({ label, tone = 'brand', style }: ChipProps) {
  const { colors } = useTheme()
  const { fill, text } = TONES[tone]
  return (
    <View style={[styles.chip, { backgroundColor: colors[fill] }, style]}>
      <AppText
        variant="caption"
        numberOfLines={1}
        style={{ fontWeight: '500', color: colors[text] }}
      >
        {label}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  chip: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: spacing.sm - 1,
    paddingVertical: 1,
    borderRadius: radius.sm,
  },
})
