import { router } from 'expo-router'

/** The Calendars page takes the place of the current one. */
export const openCalendars = (notice?: 'denied'): void =>
  router.replace(
    notice ? { pathname: '/settings/calendars', params: { notice } } : '/settings/calendars',
  )
