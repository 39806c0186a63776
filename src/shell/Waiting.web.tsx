import { useEffect, useState } from 'react'

import { LoadingView } from '@/ui/states/LoadingView'

const QUIET_MS = 700

/** A browser has no splash screen: a start that takes long says so, a quick one does not flicker. */
export function Waiting() {
  const [isLong, setIsLong] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), QUIET_MS)
    return () => clearTimeout(timer)
  }, [])
  return isLong ? <LoadingView label="Opening Orvo" /> : null
}
