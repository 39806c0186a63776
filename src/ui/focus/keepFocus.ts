import { ARRIVALS, focusElement, shownIn } from './elements'
import { trackFocusWithin } from './trackFocusWithin'

// Whoever knows better where the focus goes has placed it by then.
const OTHERS_FIRST_MS = 50
const OPENS_WITHIN_MS = 10_000
const INPUTS = ['keydown', 'pointerdown']

/** In a browser a control that goes once it was used takes the keyboard's place on the page along. */
export function keepFocusOnPage(): () => void {
  const { restore, stop } = trackFocusWithin(
    document,
    (focused) =>
      focused.closest<HTMLElement>('[aria-modal="true"], [role="region"], [role="main"], main') ??
      document.body,
  )
  let timer: ReturnType<typeof setTimeout> | undefined
  const watch = new MutationObserver(() => {
    timer ??= setTimeout(() => {
      timer = undefined
      restore()
    }, OTHERS_FIRST_MS)
  })
  watch.observe(document.body, { childList: true, subtree: true })
  return () => {
    watch.disconnect()
    clearTimeout(timer)
    stop()
  }
}

/** Takes a keyboard to the title of the page that is opening, unless its user goes on by themselves. */
export function focusNextTitle(): void {
  const watch = new MutationObserver(() => {
    const title = shownIn(document.body, ARRIVALS).at(-1)
    if (!title) return
    stop()
    focusElement(title, { preventScroll: true })
  })
  const stop = () => {
    watch.disconnect()
    clearTimeout(timer)
    for (const type of INPUTS) document.removeEventListener(type, stop, true)
  }
  const timer = setTimeout(stop, OPENS_WITHIN_MS)
  for (const type of INPUTS) document.addEventListener(type, stop, true)
  watch.observe(document.body, { childList: true, subtree: true })
}
