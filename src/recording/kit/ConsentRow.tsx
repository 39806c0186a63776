import { Switch } from 'react-native'

import { FormRow } from '@/ui/forms/FormRow'
import { useTheme } from '@/ui/theme/useTheme'

/** The first word of a name as people write it; null when there is none. */
export const firstNameOf = (name: string | null | undefined): string | null =>
  name?.trim().split(/\s+/)[0] || null

export type ConsentRowProps = {
  personName: string | null
  value: boolean
  onChange: (value: boolean) => void
}

export function ConsentRow({ personName, value, onChange }: ConsentRowProps) {
  const { colors } = useTheme()
  const label = `You told ${firstNameOf(personName) ?? 'them'} this is recorded`
  return (
    <FormRow label={label}>
      <Switch
        accessibilityLabel={label}
        value={value}
        onValueChange={onChange}
        trackColor={{ false: colors.border, true: colors.orvo }}
      />
    </FormRow>
  )
}
