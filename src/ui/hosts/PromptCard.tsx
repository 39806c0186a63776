import { type RefObject, useEffect, useRef, useState } from 'react'
import { Platform, StyleSheet, TextInput, View } from 'react-native'

import { Button } from '../controls/Button'
import { type TextPrompt, dismissTextPrompt } from '../stores/textPrompt'
import { AppText } from '../text/AppText'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { onceLayerIsGone } from './leavingLayer'

// The field can only take the focus once the layer around it is up.
const FOCUS_AFTER_MS = 50

export function PromptCard({
  prompt,
  panelRef,
}: {
  prompt: TextPrompt
  panelRef?: RefObject<View | null>
}) {
  const { title, message, defaultValue, saveLabel, onSave } = prompt
  const { colors } = useTheme()
  const [text, setText] = useState(defaultValue)
  const field = useRef<TextInput>(null)
  const saved = useRef(false)

  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), FOCUS_AFTER_MS)
    return () => clearTimeout(timer)
  }, [])

  function save() {
    if (saved.current) return
    saved.current = true
    dismissTextPrompt()
    onceLayerIsGone(() => onSave(text))
  }

  return (
    <View
      ref={panelRef}
      accessibilityViewIsModal
      style={[styles.card, { backgroundColor: colors.surface, borderColor: colors.line }]}
    >
      <AppText variant="label" accessibilityRole="header">
        {title}
      </AppText>
      {message ? (
        <AppText variant="small" tone="muted" numberOfLines={3}>
          {message}
        </AppText>
      ) : null}
      <TextInput
        ref={field}
        value={text}
        onChangeText={setText}
        // A browser must first note where the focus was, to return it there.
        autoFocus={Platform.OS !== 'web'}
        selectTextOnFocus
        accessibilityLabel={title}
        returnKeyType="done"
        onSubmitEditing={save}
        placeholderTextColor={colors.muted}
        selectionColor={colors.orvo}
        style={[
          styles.field,
          { color: colors.ink, backgroundColor: colors.canvas, borderColor: colors.line },
        ]}
      />
      <View style={styles.buttons}>
        <Button label="Cancel" block={false} onPress={dismissTextPrompt} />
        <Button label={saveLabel} variant="primary" block={false} onPress={save} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    width: '100%',
    maxWidth: 400,
    borderRadius: radius.xl,
    borderWidth: 1,
    padding: spacing.xl,
    gap: spacing.md,
  },
  field: {
    minHeight: 50,
    fontSize: 16,
    borderWidth: 1,
    borderRadius: radius.md,
    paddingHorizontal: spacing.md,
  },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: spacing.sm },
})
