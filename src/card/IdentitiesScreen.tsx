import { SettingsPage } from '@/settings/SettingsPage'

export const IdentitiesScreen = () => <SettingsPage title="Identities" />
