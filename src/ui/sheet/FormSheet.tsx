import { type ReactNode, use } from 'react'
import {
  KeyboardAvoidingView,
  Modal,
  Platform,
  ScrollView,
  StyleSheet,
  View,
  useWindowDimensions,
} from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

import { useReduceMotion } from '../controls/useReduceMotion'
import { SurfaceProvider } from '../lists/surface'
import { useDialogFocus } from '../popover/dialogFocus'
import { useCloseWithPage } from '../popover/useCloseWithPage'
import { radius, spacing } from '../theme/tokens'
import { elevation, useTheme } from '../theme/useTheme'

export type FormSheetProps = {
  /** What screen readers call it; the sheet shows its own heading. */
  label: string
  /** The system's back action, and Escape. */
  onClose: () => void
  children: ReactNode
  /** False while iOS still takes the sheet away; `onGone` tells when it has (see `useLayer`). */
  visible?: boolean
  onGone?: () => void
}

/**
 * A bottom sheet to fill in or work in. A press beside it closes nothing, so that nothing typed is
 * lost; `Sheet` is the one for choosing a row.
 */
export function FormSheet({ label, onClose, children, visible = true, onGone }: FormSheetProps) {
  const reduceMotion = useReduceMotion('sheet')
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      visible={visible}
      animationType={reduceMotion ? 'fade' : 'slide'}
      onRequestClose={onClose}
      onDismiss={onGone}
      aria-label={label}
    >
      <FormSheetPanel onClose={onClose}>{children}</FormSheetPanel>
    </Modal>
  )
}

function FormSheetPanel({ onClose, children }: Pick<FormSheetProps, 'onClose' | 'children'>) {
  const { colors } = useTheme()
  const { height } = useWindowDimensions()
  const bottomInset = use(SafeAreaInsetsContext)?.bottom ?? 0
  const panel = useDialogFocus(onClose)
  useCloseWithPage(onClose)
  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={[styles.layer, { backgroundColor: colors.scrim }]}
    >
      <View
        ref={panel}
        accessibilityViewIsModal
        onAccessibilityEscape={onClose}
        style={[
          styles.panel,
          { backgroundColor: colors.raised, maxHeight: height * 0.92 },
          elevation(colors),
        ]}
      >
        <SurfaceProvider value="overlay">
          <ScrollView
            bounces={false}
            keyboardShouldPersistTaps="handled"
            style={styles.body}
            contentContainerStyle={[
              styles.content,
              { paddingBottom: Math.max(bottomInset, spacing.xl) },
            ]}
          >
            {children}
          </ScrollView>
        </SurfaceProvider>
      </View>
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  panel: {
    width: '100%',
    flexShrink: 1,
    maxWidth: Platform.OS === 'web' ? 560 : undefined,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    overflow: 'hidden',
  },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { padding: spacing.lg, paddingTop: spacing.xl, gap: spacing.md },
})
