import { useEffect, useEffectEvent, useRef } from 'react'

import { useIsOffline } from '@/foundations/queries/connection'
import { onForeground } from '@/platform/onForeground'

import { createSingleRun, type SingleRun } from './singleRun'

/**
 * Work behind the screens: at the start and whenever `key` changes, on each return to the app and on each
 * reconnect. It never runs twice at once; asked for meanwhile, it runs once more. `work` handles its own
 * failures and always sees the newest values.
 */
export function useBackgroundRun(
  work: (isStopped: () => boolean) => Promise<void>,
  key?: string | null,
): void {
  const isOffline = useIsOffline()
  const newest = useEffectEvent(work)
  const single = useRef<SingleRun | null>(null)

  useEffect(() => {
    const current = createSingleRun((isStopped) => newest(isStopped))
    single.current = current
    const stopListening = onForeground(() => void current.run())
    return () => {
      stopListening()
      void current.stop()
    }
  }, [])

  useEffect(() => void single.current?.run(), [key])

  const wasOffline = useRef(isOffline)
  useEffect(() => {
    if (wasOffline.current && !isOffline) void single.current?.run()
    wasOffline.current = isOffline
  }, [isOffline])
}
