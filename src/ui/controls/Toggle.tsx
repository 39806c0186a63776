import { Platform, StyleSheet, Switch, type SwitchProps } from 'react-native'

import { palette } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { useFocusThroughPause } from './useFocusThroughPause'

export type ToggleProps = Pick<
  SwitchProps,
  'value' | 'disabled' | 'onValueChange' | 'accessibilityHint' | 'hitSlop'
> & {
  accessibilityLabel: string
}

/** The system's switch in Orvo's colours. */
export function Toggle(toggle: ToggleProps) {
  const { colors } = useTheme()
  const look = { trackColor: { true: colors.orvo, false: colors.line } }
  return Platform.OS === 'web' ? (
    <WebSwitch {...look} {...toggle} />
  ) : (
    <Switch {...look} {...toggle} />
  )
}

function WebSwitch(toggle: SwitchProps) {
  const focus: object = useFocusThroughPause({ disabled: toggle.disabled })
  // The web layer has a green thumb of its own, and draws a switch that is off limits like any other.
  const look: object = { activeThumbColor: palette.white, style: toggle.disabled && styles.off }
  return <Switch {...look} {...toggle} {...focus} />
}

const styles = StyleSheet.create({ off: { opacity: 0.45 } })
