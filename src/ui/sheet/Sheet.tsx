import { type ReactNode, use, useEffect, useState } from 'react'
import {
  Animated,
  Easing,
  Modal,
  PanResponder,
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  View,
  type ViewStyle,
  useWindowDimensions,
} from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

import { PressArea } from '../controls/PressArea'
import { useReduceMotion } from '../controls/useReduceMotion'
import { useDialogFocus } from '../popover/dialogFocus'
import { useCloseWithPage } from '../popover/useCloseWithPage'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { SheetCloser, sheetMotion, useNativeDriver } from './SheetCloser'

export { sheetMotion } from './SheetCloser'
export { SheetRow, type SheetRowProps } from './SheetRow'

const OPEN_MS = 260
const DRAG_START = 6
const DRAG_CLOSES_FROM = 90
const FLING_CLOSES_FROM = 0.9

/** Closes the sheet; `after` is handed to the owner once it has gone. */
export type CloseSheet = (after?: () => void) => void

export type SheetProps = {
  title: string
  message?: string
  children: (close: CloseSheet) => ReactNode
  /** Called once, with what the winning close asked to follow. */
  onDismissed: (after?: () => void) => void
  closeRequested?: boolean
  /** While something runs that must not lose its sheet, only the content's own `close` works. */
  locked?: boolean
  /** The system did not show the sheet; the owner takes over. */
  onPresentationFailed?: () => void
}

export function Sheet(props: SheetProps) {
  const { title, onDismissed, closeRequested = false, locked = false } = props
  const { onPresentationFailed } = props
  const [visible, setVisible] = useState(true)
  const [{ progress, drag, closer, pan }] = useState(() => createMotion(() => setVisible(false)))

  useEffect(() => {
    if (sheetMotion.animate) {
      Animated.timing(progress, {
        toValue: 1,
        duration: OPEN_MS,
        easing: Easing.out(Easing.cubic),
        useNativeDriver,
      }).start()
    }
    closer.mount()
    closer.watchPresentation()
    return () => closer.dispose()
  }, [progress, closer])
  useEffect(
    () => closer.listen(onDismissed, onPresentationFailed),
    [closer, onDismissed, onPresentationFailed],
  )
  useEffect(() => closer.lock(locked), [closer, locked])
  useEffect(() => {
    if (closeRequested) closer.close()
  }, [closer, closeRequested])

  const close: CloseSheet = (after) => closer.close(after)
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="none"
      visible={visible}
      onRequestClose={() => closer.dismiss()}
      onShow={() => closer.presented()}
      onDismiss={() => closer.finish()}
      aria-label={title}
    >
      <SheetPanel
        {...props}
        close={close}
        dismiss={() => closer.dismiss()}
        progress={progress}
        drag={drag}
        pan={pan}
      />
    </Modal>
  )
}

type Motion = ReturnType<typeof createMotion>

/** Everything that moves a sheet, made once for its whole life. */
function createMotion(hide: () => void) {
  const progress = new Animated.Value(sheetMotion.animate ? 0 : 1)
  const drag = new Animated.Value(0)
  const closer = new SheetCloser(progress, hide)
  const springBack = () =>
    Animated.spring(drag, { toValue: 0, bounciness: 4, useNativeDriver }).start()
  const pan = PanResponder.create({
    onMoveShouldSetPanResponder: (_event, { dx, dy }) => dy > DRAG_START && dy > Math.abs(dx),
    onPanResponderMove: (_event, { dy }) => drag.setValue(Math.max(0, dy)),
    onPanResponderRelease: (_event, { dy, vy }) => {
      if (dy > DRAG_CLOSES_FROM || vy > FLING_CLOSES_FROM) closer.dismiss()
      if (!closer.leaving) springBack()
    },
    onPanResponderTerminate: springBack,
  })
  return { progress, drag, closer, pan }
}

type SheetPanelProps = Pick<SheetProps, 'title' | 'message' | 'children'> &
  Pick<Motion, 'progress' | 'drag' | 'pan'> & { close: CloseSheet; dismiss: () => void }

function SheetPanel({ title, message, children, close, dismiss, ...motionOf }: SheetPanelProps) {
  const { progress, drag, pan } = motionOf
  const { colors } = useTheme()
  const { height } = useWindowDimensions()
  const bottomInset = use(SafeAreaInsetsContext)?.bottom ?? 0
  const reduceMotion = useReduceMotion('sheet')
  const panelRef = useDialogFocus(dismiss)
  useCloseWithPage(dismiss)
  const slide = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] })
  const motion = reduceMotion
    ? { opacity: progress, transform: [{ translateY: drag }] }
    : { transform: [{ translateY: Animated.add(slide, drag) }] }
  return (
    <View style={styles.root}>
      <Animated.View
        style={[StyleSheet.absoluteFill, { backgroundColor: colors.scrim, opacity: progress }]}
      >
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Close"
          // Keyboards have Escape and the close button.
          tabIndex={Platform.OS === 'web' ? -1 : undefined}
          onPress={dismiss}
          style={[StyleSheet.absoluteFill, styles.backdrop]}
        />
      </Animated.View>
      <Animated.View
        ref={panelRef}
        accessibilityViewIsModal
        onAccessibilityEscape={dismiss}
        style={[
          styles.panel,
          {
            backgroundColor: colors.raised,
            maxHeight: height * 0.85,
            paddingBottom: Math.max(bottomInset, spacing.lg),
          },
          motion,
        ]}
      >
        <View {...pan.panHandlers} style={styles.header}>
          <View style={[styles.grabber, { backgroundColor: colors.line }]} />
          <View style={styles.titleRow}>
            <View style={styles.titles}>
              <AppText variant="heading" accessibilityRole="header">
                {title}
              </AppText>
              {message ? (
                <AppText variant="small" tone="muted">
                  {message}
                </AppText>
              ) : null}
            </View>
            <PressArea
              accessibilityRole="button"
              accessibilityLabel="Close"
              hitSlop={8}
              onPress={dismiss}
              style={({ pressed }) => [
                styles.closeButton,
                { backgroundColor: colors.panel, opacity: pressed ? 0.6 : 1 },
              ]}
            >
              <Icon name="xmark" size={14} color={colors.muted} fallback="×" />
            </PressArea>
          </View>
        </View>
        <ScrollView bounces={false} keyboardShouldPersistTaps="handled" style={styles.body}>
          {children(close)}
        </ScrollView>
      </Animated.View>
    </View>
  )
}

// A browser would else select the title, or scroll the page, under a dragging hand.
const draggedByHand = { userSelect: 'none', touchAction: 'none' } as ViewStyle

const styles = StyleSheet.create({
  root: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  backdrop: { cursor: 'auto' },
  panel: {
    width: '100%',
    // Rows as wide as a desk are hard to read across.
    maxWidth: Platform.OS === 'web' ? 560 : undefined,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    overflow: 'hidden',
  },
  header: {
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.lg,
    gap: spacing.md,
    ...(Platform.OS === 'web' ? draggedByHand : null),
  },
  grabber: { width: 36, height: 5, borderRadius: radius.pill, alignSelf: 'center' },
  titleRow: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  titles: { flex: 1, minHeight: 30, justifyContent: 'center', gap: 2 },
  closeButton: {
    width: 30,
    height: 30,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  body: { flexGrow: 0, flexShrink: 1 },
})
