import { View } from 'react-native'

import { Path, Svg } from '@/platform/svg'

import { filledGlyphs, microphone, outlineGlyphs } from './glyphs'
import type { IconProps } from './Icon.types'
import { SystemSymbol } from './SystemSymbol'

export function Icon({ name, size = 20, color, fallback = '•' }: IconProps) {
  const paths = glyphPaths(name, color)
  if (!paths) return <SystemSymbol name={name} size={size} color={color} fallback={fallback} />
  return (
    <View aria-hidden style={{ width: size, height: size, flexShrink: 0 }}>
      <Svg width={size} height={size} viewBox="0 0 24 24" fill="none">
        {paths}
      </Svg>
    </View>
  )
}

function glyphPaths(name: string, color: string) {
  const filled = filledGlyphs[name]
  if (filled) {
    return <Path d={filled} stroke={color} fill={color} strokeWidth={1.7} strokeLinejoin="round" />
  }
  const outline = outlineGlyphs[name]
  if (outline) {
    return (
      <Path
        d={outline}
        stroke={color}
        strokeWidth={name === 'ellipsis' ? 2.6 : 1.7}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    )
  }
  if (name !== 'mic.fill') return null
  return (
    <>
      <Path d={microphone.head} fill={color} />
      <Path d={microphone.stand} stroke={color} strokeWidth={2} strokeLinecap="round" />
    </>
  )
}
