let holder: { path: string; onBack: () => void; isReturning: boolean } | undefined

// A window tells its listeners in the order in which they came, and the router must not hear of a page
// that is only left for a moment. So this one comes as the app loads, before the router's.
window.addEventListener('popstate', (event) => {
  if (!holder) return
  const hasComeBack = !holder.isReturning && window.location.pathname === holder.path
  if (hasComeBack) return
  event.stopImmediatePropagation()
  if (holder.isReturning) {
    holder.isReturning = false
    return
  }
  holder.isReturning = true
  window.history.forward()
  holder.onBack()
})

/**
 * The browser's own back button changes the page without asking anyone. This keeps the page at `path`
 * and tells of the press instead; gives back how to let go.
 */
export function holdBrowserBack(path: string, onBack: () => void): () => void {
  const mine = { path, onBack, isReturning: false }
  holder = mine
  return () => {
    if (holder === mine) holder = undefined
  }
}
