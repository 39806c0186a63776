import { Platform, Switch, type SwitchProps } from 'react-native'

import { useTheme } from '../theme/useTheme'

export type ToggleProps = Pick<
  SwitchProps,
  'value' | 'disabled' | 'onValueChange' | 'accessibilityHint' | 'hitSlop'
> & {
  accessibilityLabel: string
}

/** The system's switch in Orvo's colours. */
export function Toggle(toggle: ToggleProps) {
  const { colors } = useTheme()
  // The web layer has a green thumb of its own.
  const webThumb = Platform.OS === 'web' ? { activeThumbColor: colors.surface } : undefined
  return <Switch trackColor={{ true: colors.orvo, false: colors.line }} {...webThumb} {...toggle} />
}
