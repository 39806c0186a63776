import { firstName } from '@/foundations/words/peopleWords'
import { Toggle } from '@/ui/controls/Toggle'
import { FormRow } from '@/ui/forms/FormRow'

/** The first word of a name as people write it; null when there is none. */
export const firstNameOf = (name: string | null | undefined): string | null =>
  firstName(name ?? '') || null

export type ConsentRowProps = {
  personName: string | null
  value: boolean
  onChange: (value: boolean) => void
}

export function ConsentRow({ personName, value, onChange }: ConsentRowProps) {
  const label = `You told ${firstNameOf(personName) ?? 'them'} this is recorded`
  return (
    <FormRow label={label}>
      <Toggle accessibilityLabel={label} value={value} onValueChange={onChange} />
    </FormRow>
  )
}
