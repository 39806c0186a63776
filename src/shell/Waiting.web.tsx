import { type ReactNode, useEffect, useState } from 'react'

import { LoadingView } from '@/ui/states/LoadingView'

const QUIET_MS = 700

/**
 * A browser has no splash screen: a start that takes long says so, a quick one does not flicker. The
 * children come with those words.
 */
export function Waiting({ children }: { children?: ReactNode }) {
  const [isLong, setIsLong] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), QUIET_MS)
    return () => clearTimeout(timer)
  }, [])
  if (!isLong) return null
  return (
    <>
      <LoadingView label="Opening Orvo" />
      {children}
    </>
  )
}
