import { Image, StyleSheet } from 'react-native'

import { useTheme } from '@/ui/theme/useTheme'

const MARKS = {
  light: require('../../../assets/orvo-mark.png'),
  dark: require('../../../assets/orvo-mark-inverse.png'),
}

export function AuthMark() {
  const { scheme } = useTheme()
  return <Image aria-hidden source={MARKS[scheme]} style={styles.mark} />
}

const styles = StyleSheet.create({ mark: { width: 40, height: 40, alignSelf: 'center' } })
