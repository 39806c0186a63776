import { StyleSheet, View } from 'react-native'

import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { spacing } from '../theme/tokens'
import { InputMessage } from './InputMessage'
import { type InputProps, PrefixedInput, inputHint } from './PrefixedInput'

export type TextFieldProps = InputProps & { label: string; error?: string; hint?: string }

/** A single input on its own, with its label above. */
export function TextField({ label, error, hint, ...input }: TextFieldProps) {
  const { compact, heights } = useControlMetrics()
  return (
    <View style={styles.field}>
      <AppText variant="label">{label}</AppText>
      <PrefixedInput
        accessibilityLabel={label}
        accessibilityHint={inputHint(input.prefix, error || hint)}
        {...input}
        invalid={Boolean(error)}
        box={{
          minHeight: heights.lg,
          paddingVertical: compact ? spacing.sm - 1 : spacing.sm + 2,
          paddingHorizontal: spacing.md,
        }}
      />
      <InputMessage error={error} hint={hint} />
    </View>
  )
}

const styles = StyleSheet.create({ field: { gap: spacing.xs } })
