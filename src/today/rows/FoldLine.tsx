import { StyleSheet } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { FoldIcon } from '@/ui/text/FoldIcon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { TODAY_INSET } from '../TodayPage'

type FoldLineProps = { label: string; expanded: boolean; onPress: () => void }

/** The last line of a section that shows only what matters soon. */
export function FoldLine({ label, expanded, onPress }: FoldLineProps) {
  const { colors } = useTheme()
  const { row } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ expanded }}
      onPress={onPress}
      style={({ pressed, hovered }) => [
        styles.line,
        { minHeight: row },
        (pressed || hovered) && { backgroundColor: colors.hover },
      ]}
    >
      <AppText variant="smallStrong" tone="muted">
        {label}
      </AppText>
      <FoldIcon isOpen={expanded} size={12} />
    </PressArea>
  )
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: TODAY_INSET,
    borderRadius: radius.sm,
  },
})
