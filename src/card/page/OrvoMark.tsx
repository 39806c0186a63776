import { Image } from 'expo-image'

import { useTheme } from '@/ui/theme/useTheme'

const MARKS = {
  light: require('../../../assets/orvo-mark.png'),
  dark: require('../../../assets/orvo-mark-inverse.png'),
}

export function OrvoMark({ size }: { size: number }) {
  const { scheme } = useTheme()
  return (
    <Image
      source={MARKS[scheme]}
      cachePolicy="disk"
      contentFit="contain"
      accessible
      accessibilityLabel="Orvo"
      style={{ width: size, height: size }}
    />
  )
}
