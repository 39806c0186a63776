import { SettingsPage } from './SettingsPage'

export const MemoryScreen = () => <SettingsPage title="Forget what Orvo has learned" />
