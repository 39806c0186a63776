import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { Circle, Path, Svg } from '@/platform/svg'
import { PressArea } from '@/ui/controls/PressArea'
import { hitSize } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

import { AuthTextField, type AuthTextFieldProps } from './AuthTextField'

type PasswordFieldProps = Omit<AuthTextFieldProps, 'label' | 'name' | 'trailing'> & {
  label?: string
  /** A password that is being chosen, not one that is known. */
  newPassword?: boolean
}

export function PasswordField({
  label = 'Password',
  newPassword = false,
  editable = true,
  ...field
}: PasswordFieldProps) {
  const [shown, setShown] = useState(false)
  return (
    <AuthTextField
      label={label}
      name={newPassword ? 'new-password' : 'password'}
      secureTextEntry={!shown}
      autoCapitalize="none"
      autoCorrect={false}
      textContentType={newPassword ? 'newPassword' : 'password'}
      autoComplete={newPassword ? 'new-password' : 'current-password'}
      returnKeyType="done"
      {...field}
      editable={editable}
      trailing={
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={shown ? 'Hide password' : 'Show password'}
          accessibilityState={{ disabled: !editable }}
          disabled={!editable}
          onPress={() => setShown(!shown)}
          style={styles.toggle}
        >
          <Eye crossed={shown} />
        </PressArea>
      }
    />
  )
}

function Eye({ crossed }: { crossed: boolean }) {
  const { colors } = useTheme()
  return (
    <Svg
      aria-hidden
      width={20}
      height={20}
      viewBox="0 0 24 24"
      fill="none"
      stroke={colors.muted}
      strokeWidth={1.7}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <Path d="M2 12C4.6 7.4 8 5 12 5s7.4 2.4 10 7c-2.6 4.6-6 7-10 7s-7.4-2.4-10-7Z" />
      <Circle cx={12} cy={12} r={3} />
      {crossed ? <Path d="M3 3l18 18" /> : null}
    </Svg>
  )
}

const styles = StyleSheet.create({
  toggle: { width: hitSize, height: hitSize, alignItems: 'center', justifyContent: 'center' },
})
