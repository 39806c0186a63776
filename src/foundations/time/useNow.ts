import { useEffect, useState } from 'react'
import { AppState } from 'react-native'

export const CLOCK_REFRESH_MS = 15 * 60_000

/** The current time, fresh enough for day words: phones pause timers, so it also renews on return. */
export function useNow(intervalMs: number = CLOCK_REFRESH_MS): Date {
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    const renew = () => setNow(new Date())
    const timer = setInterval(renew, intervalMs)
    const foreground = AppState.addEventListener('change', (state) => {
      if (state === 'active') renew()
    })
    return () => {
      clearInterval(timer)
      foreground.remove()
    }
  }, [intervalMs])
  return now
}
