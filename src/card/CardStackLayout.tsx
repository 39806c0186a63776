import { Stack } from 'expo-router'

import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { useStackOptions } from '@/ui/navigation/stackOptions'

import { renderIdentityPill } from './identities/IdentityPill'

export function CardStackLayout() {
  const { screenOptions } = useStackOptions(['index'], 'card')
  return (
    <Stack screenOptions={screenOptions}>
      <Stack.Screen
        name="index"
        options={{
          title: 'My card',
          headerLeft: renderIdentityPill,
          headerRight: renderHeaderAccount,
        }}
      />
      <Stack.Screen name="edit" options={{ title: 'Your card' }} />
    </Stack>
  )
}
