import { router } from 'expo-router'

import { leaveLonePage } from '@/ui/navigation/dismissModal'

/** The Calendars page takes the place of the current one. */
export const openCalendars = (notice?: 'denied'): void =>
  leaveLonePage(
    router,
    notice ? { pathname: '/settings/calendars', params: { notice } } : '/settings/calendars',
  )
