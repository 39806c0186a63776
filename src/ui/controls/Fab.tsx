import { StyleSheet } from 'react-native'

import { Icon } from '../text/Icon'
import { spacing } from '../theme/tokens'
import { elevation, useTheme } from '../theme/useTheme'
import { PressArea } from './PressArea'

const SIZE = 56

export type FabProps = {
  icon: string
  accessibilityLabel: string
  onPress: () => void
  /** How far it floats above the bottom edge. */
  bottom?: number
}

export function Fab({ icon, accessibilityLabel, onPress, bottom = spacing.xl }: FabProps) {
  const { colors } = useTheme()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { bottom, backgroundColor: colors.orvo },
        elevation(colors),
        pressed && styles.pressed,
      ]}
    >
      <Icon name={icon} size={24} color={colors.onOrvo} fallback="●" />
    </PressArea>
  )
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: spacing.lg,
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { transform: [{ scale: 0.96 }] },
})
