import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export type PillProps = {
  /** It waits for a value. */
  dashed?: boolean
  /** Its item is done. */
  muted?: boolean
  accessibilityLabel: string
  onPress: () => void
  children: ReactNode
}

const HEIGHT = 30
const SLOP = (hitSize - HEIGHT) / 2

/** A small control that carries a value of its row. */
export function Pill({ dashed = false, muted = false, children, ...control }: PillProps) {
  const { colors } = useTheme()
  return (
    <PressArea
      accessibilityRole="button"
      hitSlop={{ top: SLOP, bottom: SLOP }}
      {...control}
      style={({ pressed }) => [
        styles.pill,
        {
          borderStyle: dashed ? 'dashed' : 'solid',
          borderColor: dashed ? colors.muted : colors.line,
          backgroundColor: muted ? 'transparent' : colors.surface,
          opacity: pressed ? 0.6 : 1,
        },
      ]}
    >
      {children}
    </PressArea>
  )
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: HEIGHT,
    maxWidth: '100%',
    paddingHorizontal: spacing.sm,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
})
