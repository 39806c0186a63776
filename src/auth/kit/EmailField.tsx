import { AuthTextField, type AuthTextFieldProps } from './AuthTextField'

export function EmailField(field: Omit<AuthTextFieldProps, 'label' | 'name'>) {
  return (
    <AuthTextField
      label="Email"
      name="email"
      keyboardType="email-address"
      textContentType="emailAddress"
      autoComplete="email"
      autoCapitalize="none"
      autoCorrect={false}
      {...field}
    />
  )
}
