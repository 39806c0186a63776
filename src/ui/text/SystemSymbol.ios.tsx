import { type SFSymbol, SymbolView } from 'expo-symbols'
import { Text } from 'react-native'

import type { IconProps } from './Icon.types'

export function SystemSymbol({ name, size = 20, color, fallback }: IconProps) {
  return (
    <SymbolView
      name={name as SFSymbol}
      size={size}
      tintColor={color}
      fallback={<Text style={{ color, fontSize: size * 0.8, lineHeight: size }}>{fallback}</Text>}
    />
  )
}
