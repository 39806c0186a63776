import type { ReactNode } from 'react'
import { StyleSheet, View, useWindowDimensions } from 'react-native'

import { AppText } from '../text/AppText'
import { useControlMetrics } from '../theme/controlMetrics'
import { spacing } from '../theme/tokens'
import { ColumnRow, type LabelBeside } from './ColumnRow'
import { formRowHeight } from './FormRow'
import { InputMessage } from './InputMessage'
import { inputHint } from './PrefixedInput'
import { TextBox, type TextBoxProps } from './TextBox'

const STACKS_FROM_FONT_SCALE = 1.3

export type FormTextRowProps = Omit<TextBoxProps, 'invalid'> & {
  label: string
  error?: string
  hint?: string
  layout?: 'beside' | 'above' | 'column'
  labelBeside?: LabelBeside
  /** Stands under the error or hint. */
  after?: ReactNode
}

export function FormTextRow({
  label,
  error,
  hint,
  layout = 'beside',
  labelBeside,
  after,
  ...box
}: FormTextRowProps) {
  const { compact, heights, controlText } = useControlMetrics()
  const { fontScale } = useWindowDimensions()
  const value = (
    <>
      <TextBox
        size={layout === 'column' ? 'lg' : 'md'}
        accessibilityLabel={label}
        accessibilityHint={inputHint(box.prefix, error || hint)}
        {...box}
        invalid={Boolean(error)}
      />
      <InputMessage error={error} hint={hint} />
      {after}
    </>
  )
  if (layout === 'column') {
    return (
      <ColumnRow label={label} labelBeside={labelBeside}>
        {value}
      </ColumnRow>
    )
  }
  const stacked = layout === 'above' || (!compact && fontScale >= STACKS_FROM_FONT_SCALE)
  // Level with the first line of text in the box.
  const besideBox = { paddingTop: (heights.md - controlText.lineHeight) / 2 }
  return (
    <View
      style={[
        styles.row,
        { minHeight: formRowHeight(compact) },
        stacked ? styles.stacked : styles.beside,
      ]}
    >
      <AppText style={[controlText, !stacked && [styles.label, besideBox]]}>{label}</AppText>
      <View style={stacked ? styles.value : [styles.value, styles.valueBeside]}>{value}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { paddingVertical: spacing.xs },
  stacked: { gap: spacing.xs },
  beside: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  label: { width: 96, flexShrink: 0 },
  value: { gap: spacing.xs },
  valueBeside: { flex: 1, minWidth: 0 },
})
