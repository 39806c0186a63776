import type { ReactNode, Ref } from 'react'
import { type AccessibilityState, StyleSheet, type View } from 'react-native'

import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { useControlMetrics } from '../theme/controlMetrics'
import { hitSize, radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { PressArea } from './PressArea'

const TOUCH_HEIGHT = 32
const POINTER_HEIGHT = 26
const TOUCH_SLOP = {
  top: (hitSize - TOUCH_HEIGHT) / 2,
  bottom: (hitSize - TOUCH_HEIGHT) / 2,
  left: 4,
  right: 4,
}

export type ToolbarButtonProps = {
  icon: string
  label: string
  accessibilityLabel: string
  onPress: () => void
  /** Stands in place of icon and label, to say what a press has done. */
  done?: ReactNode
  disabled?: boolean
  /** Stays lit, as while a panel that it opened is open. */
  active?: boolean
  accessibilityHint?: string
  accessibilityState?: AccessibilityState
  /** The control itself, to anchor a popover beside it. */
  ref?: Ref<View>
}

/** A small, quiet button for the tools of a section. */
export function ToolbarButton({
  icon,
  label,
  done,
  disabled = false,
  active = false,
  accessibilityState,
  ...control
}: ToolbarButtonProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole="button"
      {...control}
      accessibilityState={{ disabled, ...accessibilityState }}
      disabled={disabled}
      hitSlop={compact ? undefined : TOUCH_SLOP}
      style={({ pressed, hovered }) => [
        styles.button,
        { minHeight: compact ? POINTER_HEIGHT : TOUCH_HEIGHT },
        (pressed || hovered || active) && { backgroundColor: colors.hover },
        disabled && styles.disabled,
      ]}
    >
      {done ?? (
        <>
          <Icon name={icon} size={compact ? 13 : 15} color={colors.muted} />
          <AppText variant="label" tone="muted" numberOfLines={1}>
            {label}
          </AppText>
        </>
      )}
    </PressArea>
  )
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.sm,
  },
  disabled: { opacity: 0.5 },
})
