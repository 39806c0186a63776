import { SettingsHeader } from '@/settings/frame/SettingsHeader'
import { SettingsPage } from '@/settings/frame/SettingsPage'

export const MacsScreen = () => (
  <SettingsPage>
    <SettingsHeader title="Your Macs" />
  </SettingsPage>
)
