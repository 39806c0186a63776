import { useEffect, useRef, useState } from 'react'

/** How long rows keep their places after the last tick. */
export const RESORT_DELAY_MS = 1200

/** Holds an order for a moment, so that a row that was just ticked does not jump from under the finger. */
export function useSettlingOrder() {
  const [frozen, setFrozen] = useState<readonly string[] | null>(null)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  return {
    frozen,
    hold(order: readonly string[]) {
      setFrozen(order)
      clearTimeout(timer.current)
      timer.current = setTimeout(() => setFrozen(null), RESORT_DELAY_MS)
    },
  }
}
