import { useEffect, useState } from 'react'

import { onForeground } from '@/platform/onForeground'

export const CLOCK_REFRESH_MS = 15 * 60_000

/** The current time, fresh enough for day words: phones pause timers, so it also renews on return. */
export function useNow(intervalMs: number = CLOCK_REFRESH_MS): Date {
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    const renew = () => setNow(new Date())
    const timer = setInterval(renew, intervalMs)
    const stopListening = onForeground(renew)
    return () => {
      clearInterval(timer)
      stopListening()
    }
  }, [intervalMs])
  return now
}
