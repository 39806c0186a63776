import { type ReactNode, useId } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { type InputProps, PrefixedInput } from '@/ui/forms/PrefixedInput'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { spacing, typography } from '@/ui/theme/tokens'

export type AuthTextFieldProps = Omit<InputProps, 'style' | 'prefix'> & {
  label: string
  name: string
  /** For the few digits of an e-mailed code. */
  code?: boolean
  error?: string | null
  /** A control inside the field, at its end. */
  trailing?: ReactNode
}

export function AuthTextField({
  label,
  code = false,
  editable = true,
  error,
  ...input
}: AuthTextFieldProps) {
  const { heights } = useControlMetrics()
  const errorId = useId()
  return (
    <View style={styles.field}>
      <AppText variant="label">{label}</AppText>
      <PrefixedInput
        accessibilityLabel={label}
        editable={editable}
        {...(Platform.OS === 'web'
          ? { 'aria-describedby': error ? errorId : undefined }
          : { accessibilityHint: error || undefined })}
        {...input}
        invalid={Boolean(error)}
        box={{
          minHeight: heights.lg + (code ? spacing.sm : 0),
          paddingVertical: spacing.sm,
          paddingHorizontal: spacing.md,
        }}
        textStyle={code && styles.code}
      />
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

const CODE_SPACING = 8

const styles = StyleSheet.create({
  field: { gap: spacing.xs },
  code: {
    ...typography.heading,
    letterSpacing: CODE_SPACING,
    // The last digit has its space too, which would push the code off the middle.
    paddingStart: spacing.md + CODE_SPACING,
    textAlign: 'center',
  },
  error: { fontWeight: '400' },
})
