import { TitlePage } from '@/ui/screen/TitlePage'

export const CalendarsScreen = () => <TitlePage title="Calendars" />
