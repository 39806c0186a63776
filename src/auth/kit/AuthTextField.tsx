import {
  type ReactNode,
  type Ref,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps, View } from 'react-native'

import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize, radius, spacing, typography } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export type AuthTextFieldProps = Omit<TextInputProps, 'style'> & {
  label: string
  /** What browsers and password managers know the field by. */
  name: string
  /** For the few digits of an e-mailed code. */
  code?: boolean
  error?: string | null
  /** A control inside the field, at its end. */
  trailing?: ReactNode
  ref?: Ref<TextInput>
}

export function AuthTextField({
  label,
  name,
  code = false,
  editable = true,
  error,
  trailing,
  ref,
  ...input
}: AuthTextFieldProps) {
  const { colors } = useTheme()
  const { heights, controlText } = useControlMetrics()
  const errorId = useId()
  return (
    <View style={styles.field}>
      <AppText variant="label">{label}</AppText>
      <View>
        <TextInput
          ref={useNamedInput(name, ref)}
          accessibilityLabel={label}
          editable={editable}
          placeholderTextColor={colors.muted}
          selectionColor={colors.orvo}
          {...(Platform.OS === 'web'
            ? {
                'aria-invalid': Boolean(error),
                'aria-describedby': error ? errorId : undefined,
                // There is no keyboard to put away, and the next try starts in this field.
                blurOnSubmit: false,
              }
            : { accessibilityHint: error || undefined })}
          {...input}
          style={[
            styles.input,
            code ? styles.code : controlText,
            trailing ? styles.besideTrailing : null,
            {
              minHeight: heights.lg + (code ? spacing.sm : 0),
              borderColor: error ? colors.bad : colors.border,
              backgroundColor: colors.surface,
              color: colors.ink,
              opacity: editable ? 1 : 0.6,
            },
          ]}
        />
        {trailing ? <View style={styles.trailing}>{trailing}</View> : null}
      </View>
      {error ? (
        <AppText
          nativeID={errorId}
          variant="label"
          tone="bad"
          accessibilityRole="alert"
          accessibilityLiveRegion="polite"
          style={styles.error}
        >
          {error}
        </AppText>
      ) : null}
    </View>
  )
}

/** React Native's web layer drops the name of an input, which browsers fill forms by. */
function useNamedInput(name: string, ref: Ref<TextInput> | undefined) {
  const input = useRef<TextInput>(null)
  useImperativeHandle(ref, () => input.current as TextInput)
  useLayoutEffect(() => {
    if (Platform.OS !== 'web') return
    const element = input.current as unknown as HTMLInputElement | null
    element?.setAttribute('name', name)
  }, [name])
  return input
}

const CODE_SPACING = 8

const styles = StyleSheet.create({
  field: { gap: spacing.xs },
  input: {
    borderWidth: 1,
    borderRadius: radius.md,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
  },
  code: {
    ...typography.heading,
    letterSpacing: CODE_SPACING,
    // The last digit has its space too, which would push the code off the middle.
    paddingStart: spacing.md + CODE_SPACING,
    textAlign: 'center',
  },
  besideTrailing: { paddingEnd: 48 },
  trailing: {
    position: 'absolute',
    end: 0,
    top: 0,
    bottom: 0,
    minWidth: hitSize,
    justifyContent: 'center',
  },
  error: { fontWeight: '400' },
})
