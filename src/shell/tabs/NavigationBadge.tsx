import { StyleSheet, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { useTheme } from '@/ui/theme/useTheme'

export function NavigationBadge({ text }: { text: string | undefined }) {
  const { colors } = useTheme()
  if (!text) return null
  return (
    <View style={[styles.pill, { backgroundColor: colors.orvo }]}>
      <AppText variant="caption" tone="onOrvo" style={styles.text}>
        {text}
      </AppText>
    </View>
  )
}

const styles = StyleSheet.create({
  pill: {
    height: 16,
    minWidth: 16,
    borderRadius: 8,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { fontSize: 10, lineHeight: 14, fontWeight: '500' },
})
