import { useEffect } from 'react'

import { useSession } from '@/foundations/account/session'

import { widgetStore, type WidgetStore } from './store/widgetStore'

/**
 * A sign-out that was cut off, or a session that ended while the app was closed, leaves a card on the home
 * screen. The next start that finds nobody signed in takes it away.
 */
export function useWidgetsSignedOut(store: WidgetStore = widgetStore()): void {
  const { isLoaded, isSignedIn } = useSession()
  const isSignedOut = isLoaded && !isSignedIn
  useEffect(() => {
    if (isSignedOut) store.clear()
  }, [isSignedOut, store])
}
