type Holder = {
  path: string
  /** Its place in the browser's history, where the browser tells. */
  place: number | undefined
  onBack: (goOn: () => void) => void
}
/** The last one has the say: a step that covers a page comes after that page. */
const holders: Holder[] = []
/** On the way forward again, after a press that was held. */
let isReturning = false

const placeInHistory = () => window.navigation?.currentEntry?.index

// A window tells its listeners in the order in which they came, and the router must not hear of a page
// that is only left for a moment. So this one comes as the app loads, before the router's.
window.addEventListener('popstate', (event) => {
  if (isReturning) {
    isReturning = false
    event.stopImmediatePropagation()
    return
  }
  // A page that the app has led back to is noted before the browser has gone there.
  const { pathname } = window.location
  for (const back of holders) if (back.path === pathname) back.place = placeInHistory()
  const holder = holders.at(-1)
  if (!holder) return
  const hasComeBack = pathname === holder.path
  // Going forward opens a page on top, beneath which this one stays as it is.
  const isForward = (placeInHistory() ?? -1) > (holder.place ?? Infinity)
  if (hasComeBack || isForward) return
  event.stopImmediatePropagation()
  isReturning = true
  window.history.forward()
  holder.onBack(() => {
    letGo(holder)
    window.history.back()
  })
})

function letGo(holder: Holder) {
  const place = holders.indexOf(holder)
  if (place >= 0) holders.splice(place, 1)
}

/**
 * The browser's own back button changes the page without asking anyone. This keeps the page at `path`
 * and tells of the press instead, with the way to go back after all; gives back how to let go.
 */
export function holdBrowserBack(path: string, onBack: (goOn: () => void) => void): () => void {
  const mine = { path, place: placeInHistory(), onBack }
  holders.push(mine)
  return () => letGo(mine)
}

/** Has the browser ask before its tab is closed or loaded again; gives back how to stop that. */
export function askBeforePageCloses(): () => void {
  const ask = (event: BeforeUnloadEvent) => event.preventDefault()
  window.addEventListener('beforeunload', ask)
  return () => window.removeEventListener('beforeunload', ask)
}
