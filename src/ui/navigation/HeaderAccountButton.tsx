import { useRouter } from 'expo-router'

import { HeaderIconButton } from '../controls/HeaderIconButton'

export function HeaderAccountButton() {
  const router = useRouter()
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
