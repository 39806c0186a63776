import { useContext, useEffect, useState } from 'react'

import { useIsOffline } from '@/foundations/queries/connection'

import { ConvexTokenContext, ConvexTokenState, useTokenOutcome } from './tokenState'

// A change of cells or a tunnel is over before anybody needs to know.
const NOTICE_DELAY_MS = 2000

const NO_TOKENS = new ConvexTokenState()

/** Whether the person should be told that the app is offline. */
export function useOfflineNotice(): boolean {
  const tokens = useContext(ConvexTokenContext) ?? NO_TOKENS
  const connectionOffline = useIsOffline()
  const offline = useTokenOutcome(tokens) === 'offline' || connectionOffline
  const [lasting, setLasting] = useState(false)

  useEffect(() => {
    if (!offline) return
    const timer = setTimeout(() => setLasting(true), NOTICE_DELAY_MS)
    return () => {
      clearTimeout(timer)
      setLasting(false)
    }
  }, [offline])

  return offline && lasting
}
