import { use, useSyncExternalStore } from 'react'
import {
  KeyboardAvoidingView,
  Modal,
  Pressable,
  StyleSheet,
  useWindowDimensions,
} from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

import { useReduceMotion } from '../controls/useReduceMotion'
import { useDialogFocus } from '../popover/dialogFocus'
import {
  type TextPrompt,
  dismissTextPrompt,
  subscribeTextPrompt,
  textPromptSnapshot,
} from '../stores/textPrompt'
import { spacing } from '../theme/tokens'
import { useLayer } from './leavingLayer'
import { PromptCard } from './PromptCard'

/** Shows the one-line question that any code asks with `promptForText`. */
export function TextPromptHost() {
  const prompt = useSyncExternalStore(subscribeTextPrompt, textPromptSnapshot, textPromptSnapshot)
  const { request, visible, onGone } = useLayer(prompt)
  const reduceMotion = useReduceMotion('prompt')
  if (!request) return null
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      visible={visible}
      animationType={reduceMotion ? 'none' : 'fade'}
      onRequestClose={dismissTextPrompt}
      onDismiss={onGone}
      aria-label={request.title}
    >
      <PromptLayer prompt={request} />
    </Modal>
  )
}

function PromptLayer({ prompt }: { prompt: TextPrompt }) {
  const { height } = useWindowDimensions()
  const insets = use(SafeAreaInsetsContext)
  const panelRef = useDialogFocus(dismissTextPrompt)
  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={[
        styles.layer,
        {
          paddingTop: (insets?.top ?? 0) + Math.min(height * 0.12, 96),
          paddingBottom: insets?.bottom ?? 0,
        },
      ]}
    >
      <Pressable
        accessible={false}
        aria-hidden
        importantForAccessibility="no"
        tabIndex={-1}
        onPress={dismissTextPrompt}
        style={[StyleSheet.absoluteFill, styles.backdrop]}
      />
      <PromptCard key={prompt.id} prompt={prompt} panelRef={panelRef} />
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({
  layer: {
    flex: 1,
    alignItems: 'center',
    paddingHorizontal: spacing.lg,
    backgroundColor: 'rgba(16, 22, 35, 0.4)',
  },
  backdrop: { cursor: 'auto' },
})
