import { SettingsPage } from './SettingsPage'

export const CalendarsScreen = () => <SettingsPage title="Calendars" />
