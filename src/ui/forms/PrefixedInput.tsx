import { type Ref, useId, useState } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps, View } from 'react-native'

import { SpokenHint } from '../controls/SpokenHint'
import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { radius } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'

export type InputProps = TextInputProps & {
  /** Fixed text that stands before what is typed. */
  prefix?: string
  ref?: Ref<TextInput>
}

type PrefixedInputProps = InputProps & {
  invalid: boolean
  box: { minHeight: number; paddingVertical: number; paddingHorizontal: number }
}

/** The bordered input under every text box and field. */
export function PrefixedInput({
  prefix,
  invalid,
  box,
  style,
  accessibilityHint,
  ...input
}: PrefixedInputProps) {
  const { colors } = useTheme()
  const { controlText } = useControlMetrics()
  const [prefixWidth, setPrefixWidth] = useState(0)
  const hintId = useId()
  const opacity = input.editable === false ? 0.6 : 1
  // React Native's web layer knows no spoken hints: there the input points at a text instead.
  const spokenOnWeb = Platform.OS === 'web' ? accessibilityHint : undefined
  const spoken =
    Platform.OS === 'web'
      ? { 'aria-invalid': invalid, 'aria-describedby': spokenOnWeb ? hintId : undefined }
      : { accessibilityHint }
  return (
    <View>
      <TextInput
        {...spoken}
        placeholderTextColor={colors.muted}
        selectionColor={colors.orvo}
        {...input}
        style={[
          style,
          controlText,
          box,
          {
            paddingStart: box.paddingHorizontal + (prefix ? prefixWidth : 0),
            borderWidth: 1,
            borderRadius: radius.md,
            borderColor: invalid ? colors.bad : colors.border,
            backgroundColor: colors.surface,
            color: colors.ink,
            textAlignVertical: input.multiline ? 'top' : 'center',
            opacity,
          },
        ]}
      />
      {prefix ? (
        <View aria-hidden style={[styles.prefix, { start: box.paddingHorizontal + 1, opacity }]}>
          <AppText
            tone="muted"
            numberOfLines={1}
            style={controlText}
            onLayout={({ nativeEvent }) => setPrefixWidth(Math.ceil(nativeEvent.layout.width))}
          >
            {prefix}
          </AppText>
        </View>
      ) : null}
      {spokenOnWeb ? <SpokenHint id={hintId}>{spokenOnWeb}</SpokenHint> : null}
    </View>
  )
}

/** What a screen reader adds to an input's label. */
export const inputHint = (prefix?: string, message?: string): string | undefined =>
  [prefix && `After ${prefix}`, message].filter(Boolean).join('. ') || undefined

const styles = StyleSheet.create({
  prefix: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
})
