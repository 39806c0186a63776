import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { AppText } from '@/ui/text/AppText'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** Someone who signed in for real must see that this build sends nothing. */
export function SampleDataPill() {
  const { colors } = useTheme()
  const { top } = useSafeAreaInsets()
  return (
    <View style={[styles.place, { top: top + spacing.xs }]}>
      <View
        accessible
        accessibilityRole="text"
        accessibilityLabel="Sample data. Nothing is sent to Orvo."
        style={[styles.pill, { backgroundColor: colors.warnSoft }]}
      >
        <AppText variant="caption" tone="warn">
          Sample data · nothing is sent to Orvo
        </AppText>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  pill: {
    borderRadius: radius.pill,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
  },
})
