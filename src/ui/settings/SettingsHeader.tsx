import { Stack } from 'expo-router'

import { phoneBackTitle } from '../navigation/header/stackOptions'
import { useTheme } from '../theme/useTheme'

/**
 * The header of a page that opens from the settings, with the way back to them. The stack gives it the title,
 * from `pageTitle`.
 */
export function SettingsHeader() {
  const { colors } = useTheme()
  return (
    <Stack.Screen
      options={{
        ...phoneBackTitle('Settings'),
        headerTintColor: colors.orvo,
        headerTitleStyle: { color: colors.ink },
        headerStyle: { backgroundColor: colors.canvas },
        headerShadowVisible: false,
      }}
    />
  )
}
