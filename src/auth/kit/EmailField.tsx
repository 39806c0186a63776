import type { RefObject } from 'react'
import type { TextInput } from 'react-native'

import { isPlausibleEmail, normalizeEmail } from '../signIn/inputRules'
import { AuthTextField, type AuthTextFieldProps } from './AuthTextField'

type EmailFieldProps = Omit<AuthTextFieldProps, 'label' | 'name' | 'onSubmitEditing'> & {
  value: string
  onSubmit: () => Promise<void>
  /** What is still empty: the return key leads there as well. */
  next?: RefObject<TextInput | null>
}

export function EmailField({ onSubmit, next, ...field }: EmailFieldProps) {
  const submit = async () => {
    await onSubmit()
    if (isPlausibleEmail(normalizeEmail(field.value))) next?.current?.focus()
  }
  return (
    <AuthTextField
      label="Email"
      name="email"
      keyboardType="email-address"
      textContentType="emailAddress"
      autoComplete="email"
      autoCapitalize="none"
      autoCorrect={false}
      onSubmitEditing={() => void submit()}
      {...field}
    />
  )
}
