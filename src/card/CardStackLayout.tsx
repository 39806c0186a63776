import { Stack } from 'expo-router'

import { useIdentities } from '@/foundations/account/useIdentities'
import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { useStackOptions } from '@/ui/navigation/header/stackOptions'

import { renderIdentityPill } from './identities/IdentityPill'

export function CardStackLayout() {
  const { screenOptions } = useStackOptions(['index'], 'card')
  const { switchable } = useIdentities()
  return (
    <Stack screenOptions={screenOptions}>
      <Stack.Screen
        name="index"
        options={{
          title: 'My card',
          // An empty part would still take the title's margin.
          headerLeft: switchable ? renderIdentityPill : () => null,
          headerRight: renderHeaderAccount,
        }}
      />
      <Stack.Screen name="edit" options={{ title: 'Your card' }} />
    </Stack>
  )
}
