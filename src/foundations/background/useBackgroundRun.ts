import { useCallback, useEffect, useEffectEvent, useRef } from 'react'

import { useIsOffline } from '@/foundations/queries/connection'
import { onForeground } from '@/platform/onForeground'

import { createSingleRun, type SingleRun } from './singleRun'

/**
 * Work behind the screens: at the start and whenever `key` changes, unless that is null, on each return to
 * the app and on each reconnect. It never runs twice at once; asked for meanwhile, it runs once more. `work`
 * handles its own failures and always sees the newest values. `leave` is told when its screen goes, and
 * `ended` then resolves when nothing runs any more. Gives back how to ask for the work on another occasion.
 */
export function useBackgroundRun(
  work: (isStopped: () => boolean) => Promise<void>,
  key: unknown,
  leave?: (ended: Promise<void>) => void,
): () => void {
  const isOffline = useIsOffline()
  const newest = useEffectEvent(work)
  const left = useEffectEvent((ended: Promise<void>) => leave?.(ended))
  const single = useRef<SingleRun | null>(null)

  useEffect(() => {
    const current = createSingleRun((isStopped) => newest(isStopped))
    single.current = current
    const stopListening = onForeground(() => void current.run())
    return () => {
      stopListening()
      left(current.stop())
    }
  }, [])

  useEffect(() => {
    if (key !== null) void single.current?.run()
  }, [key])

  const wasOffline = useRef(isOffline)
  useEffect(() => {
    if (wasOffline.current && !isOffline) void single.current?.run()
    wasOffline.current = isOffline
  }, [isOffline])

  // Whoever listens with it would start over with each new one.
  return useCallback(() => void single.current?.run(), [])
}
