import { useSession } from '@/foundations/account/session'
import { Screen } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'

import { SignOutSection } from './SignOutSection'

export function SettingsScreen() {
  const { email } = useSession()
  return (
    <Screen>
      <AppText tone="muted">{email || 'Signed in'}</AppText>
      <SignOutSection />
    </Screen>
  )
}
