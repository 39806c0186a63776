export { CalendarsScreen as default } from '@/settings/CalendarsScreen'
