import { StyleSheet, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { hitSize } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export type SwatchProps = {
  color: string
  label: string
  selected: boolean
  disabled: boolean
  onPress: () => void
}

const RING = 40
const DOT = 30

/** One colour to choose. */
export function Swatch({ color, label, selected, disabled, onPress }: SwatchProps) {
  const { colors } = useTheme()
  return (
    <PressArea
      accessibilityRole="radio"
      accessibilityLabel={label}
      // Radios are checked; phones also read them out as selected.
      accessibilityState={{ selected, checked: selected, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.target, pressed && styles.pressed]}
    >
      <View style={[styles.ring, { borderColor: selected ? colors.ink : 'transparent' }]}>
        <View style={[styles.dot, { backgroundColor: color, borderColor: colors.line }]} />
      </View>
    </PressArea>
  )
}

const styles = StyleSheet.create({
  target: { width: hitSize, height: hitSize, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  ring: {
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: DOT, height: DOT, borderRadius: DOT / 2, borderWidth: StyleSheet.hairlineWidth },
})
