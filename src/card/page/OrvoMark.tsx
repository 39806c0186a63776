import { Image } from 'expo-image'

import { ORVO_MARKS } from '@/ui/theme/orvoMarks'
import { useTheme } from '@/ui/theme/useTheme'

export function OrvoMark({ size }: { size: number }) {
  const { scheme } = useTheme()
  return (
    <Image
      source={ORVO_MARKS[scheme]}
      cachePolicy="disk"
      contentFit="contain"
      accessible
      accessibilityLabel="Orvo"
      style={{ width: size, height: size }}
    />
  )
}
