import { useEffect, useRef } from 'react'

import { useIsOffline } from '@/foundations/queries/connection'
import { onForeground } from '@/platform/onForeground'

/** Calls `run` at the start and whenever it changes, on each return to the app and on each reconnect. */
export function useBackgroundRun(run: () => void): void {
  const isOffline = useIsOffline()
  useEffect(() => {
    run()
    return onForeground(run)
  }, [run])

  const wasOffline = useRef(isOffline)
  useEffect(() => {
    if (wasOffline.current && !isOffline) run()
    wasOffline.current = isOffline
  }, [run, isOffline])
}
