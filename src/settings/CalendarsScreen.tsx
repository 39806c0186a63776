import { SettingsHeader } from '@/settings/frame/SettingsHeader'
import { SettingsPage } from '@/settings/frame/SettingsPage'

export const CalendarsScreen = () => (
  <SettingsPage>
    <SettingsHeader title="Calendars" />
  </SettingsPage>
)
