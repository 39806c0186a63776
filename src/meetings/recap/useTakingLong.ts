import { useEffect, useState } from 'react'

export const TAKING_LONG_MS = 5 * 60_000

/** True once the screen has waited for the same thing this long. `key` is null while it does not wait. */
export function useTakingLong(key: string | null, delayMs: number = TAKING_LONG_MS): boolean {
  const [lateKey, setLateKey] = useState<string | null>(null)
  // A wait that is over must not be remembered by the next one for the same thing.
  if (lateKey !== null && lateKey !== key) setLateKey(null)
  useEffect(() => {
    if (key === null) return
    const timer = setTimeout(() => setLateKey(key), delayMs)
    return () => clearTimeout(timer)
  }, [key, delayMs])
  return key !== null && lateKey === key
}
