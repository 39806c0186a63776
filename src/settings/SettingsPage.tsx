import { Stack } from 'expo-router'
import type { ReactNode } from 'react'

import { Screen } from '@/ui/screen/Screen'

/** A page that opens from the settings, with the way back to them. */
export function SettingsPage({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <Screen>
      <Stack.Screen options={{ headerShown: true, title, headerBackTitle: 'Settings' }} />
      {children}
    </Screen>
  )
}
