import { useIsOffline } from '@/foundations/queries/connection'

/** Whether what runs keeps its sheet open. Without a connection it may wait for long and holds nobody. */
export function useIsHeld(isRunning: boolean): boolean {
  const offline = useIsOffline()
  return isRunning && !offline
}
