import { useRouter, useSegments } from 'expo-router'
import { useEffect, useRef } from 'react'

import { closeWhatPageOpened } from '../stores/resetOpenStores'
import { leaveLonePage } from './dismissModal'

/** Opens what a widget or another app asks for. A page that stands beside the app makes way first. */
export function useOpenFromOutside(): (open: () => void) => void {
  const router = useRouter()
  const [area] = useSegments() as string[]
  const isInApp = area === '(app)'
  const next = useRef<() => void>(undefined)
  // How a page opens depends on the one in front, and the router only tells of that once it has changed.
  useEffect(() => {
    if (!isInApp) return
    next.current?.()
    next.current = undefined
  }, [isInApp])
  return (open) => {
    closeWhatPageOpened()
    if (isInApp) return open()
    next.current = open
    leaveLonePage(router)
  }
}
