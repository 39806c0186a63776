export { SettingsScreen as default } from '@/settings/pages/SettingsScreen'
