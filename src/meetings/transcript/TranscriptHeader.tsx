import { type ReactNode, useState } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { hitSize, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

/** Narrower than this the tools get a line of their own. */
const NARROW = 520

type TranscriptHeaderProps = {
  open: boolean
  onToggle: () => void
  /** How many speak, and for how long. */
  summary: string
  tools: ReactNode
}

export function TranscriptHeader({ open, onToggle, summary, tools }: TranscriptHeaderProps) {
  const { colors } = useTheme()
  const { width: windowWidth } = useWindowDimensions()
  const [measured, setMeasured] = useState(0)
  const isNarrow = (measured || windowWidth) < NARROW
  const toolRow = <View style={styles.tools}>{tools}</View>
  return (
    <View onLayout={({ nativeEvent }) => setMeasured(nativeEvent.layout.width || measured)}>
      <View style={styles.row}>
        <PressArea
          accessibilityRole="button"
          accessibilityLabel="Transcript"
          accessibilityState={{ expanded: open }}
          onPress={onToggle}
          style={styles.title}
        >
          <AppText variant="section">Transcript</AppText>
          {summary ? (
            <AppText variant="small" tone="muted" numberOfLines={1} style={styles.summary}>
              {`· ${summary}`}
            </AppText>
          ) : null}
        </PressArea>
        {isNarrow ? null : toolRow}
        <PressArea
          // The title says and does the same.
          aria-hidden
          importantForAccessibility="no-hide-descendants"
          accessible={false}
          focusable={false}
          tabIndex={-1}
          onPress={onToggle}
          style={styles.chevron}
        >
          <Icon
            name={open ? 'chevron.up' : 'chevron.down'}
            size={16}
            color={colors.muted}
            fallback={open ? '⌃' : '⌄'}
          />
        </PressArea>
      </View>
      {isNarrow ? toolRow : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: {
    flex: 1,
    minWidth: 0,
    minHeight: hitSize,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
  },
  summary: { flexShrink: 1 },
  tools: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.xs,
    marginLeft: -spacing.sm,
  },
  chevron: { width: hitSize, height: hitSize, alignItems: 'flex-end', justifyContent: 'center' },
})
