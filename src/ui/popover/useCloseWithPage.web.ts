import { NavigationContext } from 'expo-router/react-navigation'
import { use, useEffect, useEffectEvent } from 'react'

/**
 * The browser's back and forward buttons work beneath an open sheet. A page that stays in its tab would
 * leave the sheet lying over the next one.
 */
export function useCloseWithPage(close: () => void): void {
  const page = use(NavigationContext)
  const pageLeft = useEffectEvent(close)
  useEffect(() => page?.addListener('blur', () => pageLeft()), [page])
}
