import { useEffect, useRef, useState } from 'react'

/** What is told and then takes itself back, such as "Copied"; `tell(null)` takes it back at once. */
export function useForAMoment<Told>(lengthInMs: number) {
  const [told, setTold] = useState<Told | null>(null)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  function tell(next: Told | null) {
    clearTimeout(timer.current)
    setTold(next)
    if (next !== null) timer.current = setTimeout(() => setTold(null), lengthInMs)
  }

  return [told, tell] as const
}
