import { FormTextRow } from '@/ui/forms/FormTextRow'
import { useControlMetrics } from '@/ui/theme/controlMetrics'

export type ContextFieldProps = {
  context: string
  onChangeContext: (context: string) => void
  placeholder?: string
}

export function ContextField({
  context,
  onChangeContext,
  placeholder = 'Where or what, e.g. KL Fintech Meetup',
}: ContextFieldProps) {
  const { compact } = useControlMetrics()
  return (
    <FormTextRow
      label="Context"
      layout={compact ? 'beside' : 'above'}
      snug
      value={context}
      onChangeText={onChangeContext}
      placeholder={placeholder}
      maxLength={200}
      returnKeyType="done"
    />
  )
}
