import { SettingsHeader } from '@/settings/frame/SettingsHeader'
import { SettingsPage } from '@/settings/frame/SettingsPage'

export const IdentitiesScreen = () => (
  <SettingsPage>
    <SettingsHeader title="Identities" />
  </SettingsPage>
)
