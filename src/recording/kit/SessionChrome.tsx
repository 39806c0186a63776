import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius, spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export type SessionHeaderProps = {
  title: string
  /** Stands beside the title. */
  status?: ReactNode
  closeLabel?: string
  /** Without it nothing can be closed now. */
  onClose?: () => void
}

export function SessionHeader({ title, status, closeLabel, onClose }: SessionHeaderProps) {
  return (
    <View style={styles.header}>
      <View style={styles.titles}>
        <AppText variant="heading" accessibilityRole="header">
          {title}
        </AppText>
        {status}
      </View>
      {onClose ? <CloseButton label={closeLabel ?? 'Close'} onPress={onClose} /> : <ClosePlace />}
    </View>
  )
}

function CloseButton({ label, onPress }: { label: string; onPress: () => void }) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed, hovered }) =>
        compact
          ? [styles.closeCompact, (pressed || hovered) && { backgroundColor: colors.hover }]
          : styles.close
      }
    >
      {({ pressed }) =>
        compact ? (
          <Icon name="xmark" size={16} color={colors.inkSoft} fallback="✕" />
        ) : (
          <View
            style={[styles.disc, { backgroundColor: pressed ? colors.selected : colors.panel }]}
          >
            <Icon name="xmark" size={14} color={colors.muted} fallback="✕" />
          </View>
        )
      }
    </PressArea>
  )
}

/** Keeps the title where it is while there is no button. */
function ClosePlace() {
  const { compact } = useControlMetrics()
  return <View style={compact ? styles.closeCompact : styles.close} />
}

export type SessionBodyProps = {
  children: ReactNode
  /** Fills the height, so that little content can be centred. */
  grow?: boolean
  keyboardDismissMode?: 'interactive' | 'none'
}

export function SessionBody({
  children,
  grow = false,
  keyboardDismissMode = 'interactive',
}: SessionBodyProps) {
  return (
    <ScrollView
      style={styles.body}
      contentContainerStyle={[styles.content, grow && styles.grow]}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode={keyboardDismissMode}
    >
      {children}
    </ScrollView>
  )
}

export function SessionFooter({ children }: { children: ReactNode }) {
  const { colors } = useTheme()
  return <View style={[styles.footer, { borderTopColor: colors.line }]}>{children}</View>
}

const styles = StyleSheet.create({
  header: { minHeight: hitSize, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  titles: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: spacing.md,
  },
  // The disc ends where the content below it ends.
  close: {
    width: hitSize,
    height: hitSize,
    marginRight: -(hitSize - 30) / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  closeCompact: {
    width: 32,
    height: 32,
    marginRight: -spacing.sm,
    borderRadius: radius.md,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: {
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
  },
  // Out over the screen's padding, so that the scroll bar and the footer's line reach the edges.
  body: { flex: 1, marginHorizontal: -spacing.lg },
  content: { paddingHorizontal: spacing.lg, paddingBottom: spacing.xl, gap: spacing.lg },
  grow: { flexGrow: 1 },
  footer: {
    marginHorizontal: -spacing.lg,
    paddingHorizontal: spacing.lg,
    paddingTop: spacing.md,
    gap: spacing.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
})
