import { type AccessibilityRole, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { AppText } from '../text/AppText'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

type TopPillProps = { text: string; spoken: string; role: AccessibilityRole }

/** A word of warning over the top of every screen. Touches go through it. */
export function TopPill({ text, spoken, role }: TopPillProps) {
  const { colors } = useTheme()
  const { top } = useSafeAreaInsets()
  return (
    <View style={[styles.place, { top: top + spacing.xs }]}>
      <View
        accessible
        accessibilityRole={role}
        accessibilityLabel={spoken}
        style={[styles.pill, { borderColor: colors.warn, backgroundColor: colors.warnSoft }]}
      >
        <AppText variant="caption" tone="warn">
          {text}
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
    // Any taller and it would cover the titles of headers.
    paddingVertical: 1,
  },
})
