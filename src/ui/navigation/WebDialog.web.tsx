import { useRouter } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'

import { useFocusReturn } from '../focus/useFocusReturn'
import { useContentColumn } from '../layout/useContentColumn'
import { useDialogFocus } from '../popover/dialogFocus'
import { radius, spacing } from '../theme/tokens'
import { elevation, useTheme } from '../theme/useTheme'
import { dismissModal } from './dismissModal'
import type { WebDialogProps } from './WebDialog.types'

/** A modal route: a card over the page in wide windows, the whole window in narrow ones. */
export function WebDialog({ label, children, onClose, ownDismiss = false }: WebDialogProps) {
  const router = useRouter()
  const { colors } = useTheme()
  const { wide } = useContentColumn()
  const goBack = () => {
    // Content that closes itself hears of going back, and may ask first.
    if (!ownDismiss) dismissModal(router)
    else if (router.canGoBack()) router.back()
  }
  const close = onClose ?? goBack
  const panel = useDialogFocus(close)
  useFocusReturn()

  return (
    <View style={[styles.layer, wide && styles.centred]}>
      {wide ? (
        <Pressable
          aria-hidden
          tabIndex={-1}
          // Nothing typed into a form is lost by a press beside it; a picker and a recorder see to that themselves.
          onPress={onClose || ownDismiss ? close : undefined}
          style={[StyleSheet.absoluteFill, { backgroundColor: colors.scrim }]}
        />
      ) : null}
      <View
        ref={panel}
        role="dialog"
        aria-modal
        aria-label={label}
        style={[
          styles.panel,
          { backgroundColor: colors.canvas },
          wide && [styles.card, elevation(colors)],
        ]}
      >
        {children}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  centred: { alignItems: 'center', justifyContent: 'center', padding: spacing.xl },
  panel: { flex: 1, width: '100%' },
  card: { maxWidth: 560, maxHeight: 760, borderRadius: radius.xl, overflow: 'hidden' },
})
