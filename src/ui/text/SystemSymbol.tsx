import { Text } from 'react-native'

import type { IconProps } from './Icon.types'

/** Only Apple's phones bring symbols of their own. */
export function SystemSymbol({ size = 20, color, fallback }: IconProps) {
  return <Text style={{ color, fontSize: size * 0.8, lineHeight: size }}>{fallback}</Text>
}
