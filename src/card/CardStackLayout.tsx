import { Stack } from 'expo-router'

import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { useStackOptions } from '@/ui/navigation/stackOptions'

export function CardStackLayout() {
  const { screenOptions } = useStackOptions([])
  return (
    <Stack screenOptions={screenOptions}>
      <Stack.Screen name="index" options={{ title: 'My card', headerRight: renderHeaderAccount }} />
      <Stack.Screen name="edit" options={{ title: 'Your card' }} />
    </Stack>
  )
}
