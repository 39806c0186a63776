import { useState } from 'react'

/**
 * Whether the lines are shown. The finished recap opens them by itself, unless the reader has closed
 * them; a request to see one line always does.
 */
export function useListOpen(initiallyOpen: boolean, focusNonce: number | null) {
  const [open, setOpen] = useState(initiallyOpen || focusNonce !== null)
  const [closedByHand, setClosedByHand] = useState(false)
  const [seen, setSeen] = useState({ initiallyOpen, focusNonce })
  if (seen.initiallyOpen !== initiallyOpen || seen.focusNonce !== focusNonce) {
    setSeen({ initiallyOpen, focusNonce })
    const isFinished = initiallyOpen && !seen.initiallyOpen && !closedByHand
    const isAskedFor = focusNonce !== null && focusNonce !== seen.focusNonce
    if (isFinished || isAskedFor) setOpen(true)
  }
  return {
    open,
    show: () => setOpen(true),
    toggle: () => {
      setOpen(!open)
      setClosedByHand(open)
    },
  }
}
