import { type ControlMetrics, useControlMetrics } from '../theme/controlMetrics'
import { spacing } from '../theme/tokens'
import { type InputProps, PrefixedInput } from './PrefixedInput'

type BoxSize = 'sm' | 'md' | 'lg'

export type TextBoxProps = InputProps & { size?: BoxSize; invalid?: boolean; snug?: boolean }

export function TextBox({ size = 'md', invalid = false, snug = false, ...input }: TextBoxProps) {
  const metrics = useControlMetrics()
  return (
    <PrefixedInput
      {...input}
      invalid={invalid}
      box={{
        minHeight: metrics.heights[size] * (input.multiline ? 2 : 1),
        paddingVertical: snug ? spacing.xs : verticalPadding(size, metrics),
        paddingHorizontal: metrics.compact && size !== 'lg' ? spacing.sm + 2 : spacing.md,
      }}
    />
  )
}

function verticalPadding(size: BoxSize, { compact, heights, controlText }: ControlMetrics) {
  if (size === 'lg') return compact ? spacing.sm - 1 : spacing.sm + 2
  return (heights.md - controlText.lineHeight - 2) / 2
}
