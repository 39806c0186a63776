import { NavigationContext } from 'expo-router/react-navigation'
import { use, useEffect, useEffectEvent } from 'react'

import { useWhenCovered } from '../navigation/panes/splitPane'

/**
 * The browser's back and forward buttons, a notification and a widget lead away beneath an open sheet. A
 * page that stays in its tab would leave the sheet lying over the next one.
 */
export function useCloseWithPage(close: () => void): void {
  const page = use(NavigationContext)
  const pageLeft = useEffectEvent(close)
  useEffect(() => page?.addListener('blur', () => pageLeft()), [page])
  useWhenCovered(close)
}
