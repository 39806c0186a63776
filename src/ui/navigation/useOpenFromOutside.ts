import { useRouter, useSegments } from 'expo-router'
import { useEffect, useRef } from 'react'

import { closeWhatPageOpened } from '../stores/resetOpenStores'

/** Opens what a widget or another app asks for. Pages that stand beside the app make way first. */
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
    // A second press would close a page of the app.
    if (!next.current) router.dismissAll()
    next.current = open
  }
}
