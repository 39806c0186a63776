import { useRef, useState } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps, View } from 'react-native'

import { PressArea } from '../controls/PressArea'
import { Icon } from '../text/Icon'
import { useControlMetrics } from '../theme/controlMetrics'
import { radius, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { KEEPS_FOCUS_AT_ENTER } from './PrefixedInput'

export type SearchFieldProps = {
  value: string
  onChangeText: (text: string) => void
  placeholder: string
  accessibilityLabel: string
  /** Clearing the text leads back into the box, to type another. */
  refocuses?: boolean
}

/** The search box above a list. */
export function SearchField({
  value,
  onChangeText,
  placeholder,
  accessibilityLabel,
  refocuses = false,
}: SearchFieldProps) {
  const { colors } = useTheme()
  const { compact, heights, controlText } = useControlMetrics()
  const [focused, setFocused] = useState(false)
  const input = useRef<TextInput>(null)
  const look = focused
    ? { backgroundColor: colors.surface, borderColor: colors.border }
    : { backgroundColor: colors.panel, borderColor: 'transparent' }
  return (
    <View {...WEB_MARK} style={[styles.field, { minHeight: heights.md }, look]}>
      <Icon name="magnifyingglass" size={compact ? 14 : 16} color={colors.muted} />
      <TextInput
        ref={input}
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        placeholderTextColor={colors.muted}
        selectionColor={colors.orvo}
        accessibilityLabel={accessibilityLabel}
        {...SEARCH_ROLE}
        {...KEEPS_FOCUS_AT_ENTER}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        clearButtonMode="never"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        // A fixed line height would push typed text off the middle on iOS.
        style={[controlText, styles.input, { color: colors.ink, lineHeight: undefined }]}
      />
      {value ? (
        <PressArea
          accessibilityRole="button"
          accessibilityLabel="Clear search"
          hitSlop={8}
          onPress={() => {
            onChangeText('')
            // This button goes away, and in a browser it would take the focus along.
            if (refocuses || Platform.OS === 'web') input.current?.focus()
          }}
          style={({ hovered }) => [styles.clear, hovered && { backgroundColor: colors.hover }]}
        >
          <Icon name="xmark" size={12} color={colors.muted} />
        </PressArea>
      ) : null}
    </View>
  )
}

// The ring of a focused search goes around the whole field there.
const WEB_MARK = (Platform.OS === 'web' ? { dataSet: { orvoSearch: 'true' } } : null) as object
// In a browser "search" is a region of the page, and nothing could be typed into it.
const SEARCH_ROLE = (
  Platform.OS === 'web' ? { role: 'searchbox' } : { accessibilityRole: 'search' }
) as TextInputProps

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: radius.md,
  },
  input: { flex: 1, minWidth: 0, paddingVertical: 0 },
  clear: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
})
