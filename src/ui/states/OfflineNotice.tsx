import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useOfflineNotice } from '@/foundations/live/useOfflineNotice'

import { AppText } from '../text/AppText'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

/** A small pill over every screen while the app is offline. Belongs inside the live backend. */
export function OfflineNotice() {
  const shown = useOfflineNotice()
  const { colors } = useTheme()
  const { top } = useSafeAreaInsets()
  if (!shown) return null

  return (
    <View style={[styles.place, { top: top + spacing.xs }]}>
      <View
        accessible
        accessibilityRole="alert"
        accessibilityLabel="Offline. Orvo sends your changes when you are back online."
        style={[styles.pill, { borderColor: colors.warn, backgroundColor: colors.warnSoft }]}
      >
        <AppText variant="caption" tone="warn">
          Offline · changes send when you are back online
        </AppText>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  pill: {
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.pill,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
  },
})
