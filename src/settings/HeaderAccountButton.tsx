import { useRouter } from 'expo-router'
import { Platform, useWindowDimensions } from 'react-native'

import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'

import { AccountMedallion } from './AccountMedallion'
import { showHeaderAccount } from './accountMenu'

/** Leads from the header of a tab to the settings. */
export function HeaderAccountButton() {
  const router = useRouter()
  const { width } = useWindowDimensions()
  if (showHeaderAccount(Platform.OS, width)) return <AccountMedallion />
  // The sidebar has it.
  if (Platform.OS === 'web') return null
  return (
    <HeaderIconButton
      icon="gearshape"
      fallback="⚙"
      accessibilityLabel="Settings"
      onPress={() => router.push('/settings')}
    />
  )
}

export const renderHeaderAccount = () => <HeaderAccountButton />
