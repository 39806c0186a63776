import { type ReactNode, use } from 'react'
import { Modal, Platform, Pressable, StyleSheet, View, useWindowDimensions } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

import { useReduceMotion } from '../controls/useReduceMotion'
import { useControlMetrics } from '../theme/controlMetrics'
import { radius, spacing } from '../theme/tokens'
import { elevation, useTheme } from '../theme/useTheme'
import type { Anchor } from './anchor'
import { useDialogFocus } from './dialogFocus'
import { POPOVER_WIDTH, popoverPosition } from './popoverPosition'
import { useCloseWithPage } from './useCloseWithPage'

export { anchorOf, anchorOfFocused, type Anchor } from './anchor'
export { POPOVER_WIDTH, popoverPosition } from './popoverPosition'

export type PopoverProps = {
  anchor: Anchor | null
  /** The owner closes the popover by removing it. */
  onClose: () => void
  children: ReactNode
  width?: number
  estimatedHeight?: number
  accessibilityLabel?: string
  footer?: ReactNode
  /** False while iOS still takes the layer away; `onGone` tells when it has. */
  visible?: boolean
  onGone?: () => void
}

/** Whether a popover floats beside its control: where people point, rather than touch. */
export function usePopoverAnchored(anchor: Anchor | null): boolean {
  const { compact } = useControlMetrics()
  return compact && anchor !== null
}

export function Popover({ visible = true, onGone, ...popover }: PopoverProps) {
  const reduceMotion = useReduceMotion('popover')
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      visible={visible}
      animationType={reduceMotion ? 'none' : 'fade'}
      onRequestClose={popover.onClose}
      onDismiss={onGone}
      aria-label={popover.accessibilityLabel ?? 'Choices'}
    >
      <PopoverContent {...popover} />
    </Modal>
  )
}

function PopoverContent({
  anchor,
  onClose,
  children,
  width = POPOVER_WIDTH,
  estimatedHeight = 240,
  accessibilityLabel,
  footer,
}: PopoverProps) {
  const { colors } = useTheme()
  const window = useWindowDimensions()
  const bottomInset = use(SafeAreaInsetsContext)?.bottom ?? 0
  const anchored = usePopoverAnchored(anchor)
  const panelRef = useDialogFocus(onClose)
  useCloseWithPage(onClose)
  const placement =
    anchored && anchor
      ? [styles.anchored, popoverPosition(anchor, window, estimatedHeight, width)]
      : [styles.sheet, { paddingBottom: Math.max(bottomInset, spacing.sm) }]
  return (
    <View style={[styles.root, !anchored && { backgroundColor: colors.scrim }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Dismiss"
        // Keyboards have Escape; a stop behind the panel would only be in the way.
        tabIndex={Platform.OS === 'web' ? -1 : undefined}
        onPress={onClose}
        style={[StyleSheet.absoluteFill, styles.backdrop]}
      />
      <View
        ref={panelRef}
        accessibilityViewIsModal
        accessibilityLabel={Platform.OS === 'web' ? undefined : accessibilityLabel}
        style={[
          { backgroundColor: colors.raised, maxHeight: window.height * 0.8 },
          elevation(colors),
          placement,
        ]}
      >
        {anchored ? null : <View style={[styles.grabber, { backgroundColor: colors.border }]} />}
        {children}
        {anchored ? null : footer}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  root: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  backdrop: { cursor: 'auto' },
  sheet: {
    width: '100%',
    maxWidth: 520,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    paddingHorizontal: spacing.sm,
    paddingTop: spacing.sm,
    gap: spacing.xs,
  },
  grabber: {
    width: 36,
    height: 4,
    borderRadius: radius.pill,
    alignSelf: 'center',
    marginBottom: spacing.xs,
  },
  anchored: { borderRadius: radius.lg, padding: spacing.xs },
})
