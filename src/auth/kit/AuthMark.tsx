import { Image, StyleSheet } from 'react-native'

import { ORVO_MARKS } from '@/ui/theme/orvoMarks'
import { useTheme } from '@/ui/theme/useTheme'

export function AuthMark() {
  const { scheme } = useTheme()
  return <Image aria-hidden source={ORVO_MARKS[scheme]} style={styles.mark} />
}

const styles = StyleSheet.create({ mark: { width: 40, height: 40, alignSelf: 'center' } })
