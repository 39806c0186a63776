import { AuthTextField, type AuthTextFieldProps } from './AuthTextField'

/** Has no length limit of its own: that would cut a pasted "123 456" before its last digit. */
export function CodeField(field: Omit<AuthTextFieldProps, 'label' | 'name' | 'maxLength'>) {
  return (
    <AuthTextField
      code
      autoFocus
      label="Code"
      name="one-time-code"
      autoCorrect={false}
      keyboardType="number-pad"
      textContentType="oneTimeCode"
      autoComplete="one-time-code"
      {...field}
    />
  )
}
