import { SettingsHeader } from '@/settings/frame/SettingsHeader'
import { SettingsPage } from '@/settings/frame/SettingsPage'

export const MemoryScreen = () => (
  <SettingsPage>
    <SettingsHeader title="Forget what Orvo has learned" />
  </SettingsPage>
)
