import { SettingsPage } from '@/settings/SettingsPage'

export const MacsScreen = () => <SettingsPage title="Your Macs" />
