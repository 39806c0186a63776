import { useState } from 'react'

/** Makes a value once and gives the very same one until the key changes. */
export function useKept<Value>(key: string, make: () => Value): Value {
  const [kept, setKept] = useState(() => ({ key, value: make() }))
  if (kept.key === key) return kept.value

  const next = { key, value: make() }
  setKept(next)
  return next.value
}
