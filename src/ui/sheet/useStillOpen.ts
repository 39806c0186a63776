import { useEffect, useRef } from 'react'

/**
 * For answers that come late. Call the result when asking, and what that gives once the answer is here:
 * it tells whether the sheet has stayed open since. One that was closed and opened again is another.
 */
export function useStillOpen(visible = true): () => () => boolean {
  const opening = useRef<symbol | null>(null)
  useEffect(() => {
    if (!visible) return
    opening.current = Symbol()
    return () => {
      opening.current = null
    }
  }, [visible])
  return () => {
    const asked = opening.current
    return () => asked !== null && opening.current === asked
  }
}
