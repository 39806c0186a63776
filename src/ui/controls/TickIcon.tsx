import { Icon } from '../text/Icon'
import { useTheme } from '../theme/useTheme'

export type TickIconProps = { done: boolean; size?: number }

/** The tick of promises and next steps. The control around it tells screen readers its state. */
export function TickIcon({ done, size = 24 }: TickIconProps) {
  const { colors } = useTheme()
  return done ? (
    <Icon name="checkmark.circle.fill" size={size} color={colors.orvo} fallback="✓" />
  ) : (
    <Icon name="circle" size={size} color={colors.muted} fallback="○" />
  )
}
