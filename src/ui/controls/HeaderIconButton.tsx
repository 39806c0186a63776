import { type GestureResponderEvent, Platform, StyleSheet, View } from 'react-native'

import { Icon } from '../text/Icon'
import { useControlMetrics } from '../theme/controlMetrics'
import { hitSize, radius } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { PressArea } from './PressArea'

const ALIASES: Readonly<Record<string, string>> = { 'ellipsis.circle': 'ellipsis' }

export type HeaderIconButtonProps = {
  icon: string
  accessibilityLabel: string
  onPress: () => void
  fallback?: string
  opensPopover?: boolean
}

export function HeaderIconButton({
  icon,
  accessibilityLabel,
  onPress,
  fallback,
  opensPopover = false,
}: HeaderIconButtonProps) {
  const { colors } = useTheme()
  const { compact, heights } = useControlMetrics()
  const square = compact ? heights.md : 36
  const popup = Platform.OS === 'web' && opensPopover ? { 'aria-haspopup': 'dialog' } : undefined
  return (
    <PressArea
      {...popup}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      onPress={(event) => {
        focusPressed(event)
        onPress()
      }}
      style={[styles.centred, compact ? null : styles.touchArea]}
    >
      {({ pressed, hovered }) => (
        <View
          style={[
            styles.centred,
            { width: square, height: square, borderRadius: radius.md },
            (pressed || hovered) && { backgroundColor: colors.hover },
          ]}
        >
          <Icon
            name={ALIASES[icon] ?? icon}
            size={compact ? 16 : 20}
            color={colors.inkSoft}
            fallback={fallback}
          />
        </View>
      )}
    </PressArea>
  )
}

/** Safari leaves a clicked button unfocused, and what opens here returns focus to where it was. */
export function focusPressed(event: GestureResponderEvent) {
  if (Platform.OS !== 'web') return
  const pressed = event.currentTarget as unknown as HTMLElement | null
  pressed?.focus?.({ preventScroll: true })
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  touchArea: { width: hitSize, height: hitSize },
})
