import { useConvex } from 'convex/react'
import { useSyncExternalStore } from 'react'

type ConnectionState = {
  isWebSocketConnected: boolean
  hasEverConnected: boolean
  connectionRetries: number
}

/** A first connection that is still being made does not count as offline. */
export const isOffline = (connection: ConnectionState): boolean =>
  !connection.isWebSocketConnected &&
  (connection.hasEverConnected || connection.connectionRetries > 0)

export function useIsOffline(): boolean {
  const convex = useConvex()
  return useSyncExternalStore(
    (changed) => convex.subscribeToConnectionState(changed),
    () => isOffline(convex.connectionState()),
  )
}
