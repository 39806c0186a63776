import { SettingsPage } from './SettingsPage'

export const LanguagesScreen = () => <SettingsPage title="Languages" />
