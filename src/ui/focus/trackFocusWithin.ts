import { ARRIVALS, focusElement, HEADINGS, isFocusLost, isShown, shownIn } from './elements'
import { goOnAt, isOnScreen, type Place, placeOf, returnTo } from './places'

const TEXT_FIELDS = 'input, textarea'

/**
 * Keeps the focus in place when the focused control is replaced or removed, and takes it back to what a
 * page was opened from once that page has gone.
 */
export function trackFocusWithin(
  page: Document,
  container: (focused: HTMLElement) => HTMLElement | null | undefined,
): { restore: () => void; stop: () => void } {
  let remembered: Place | null = null
  /** What the pages that are open were opened from, the newest last. */
  let openers: Place[] = []

  const focused = ({ target }: FocusEvent) => {
    if (remembered && isCovered(remembered)) openers.push(remembered)
    openers = openers.filter((place) => place.within.isConnected && !isOnScreen(place))
    remembered = null
    if (!(target instanceof HTMLElement)) return
    const within = container(target)
    if (within?.contains(target)) remembered = placeOf(target, within)
  }

  const blurred = ({ target, relatedTarget }: FocusEvent) => {
    const left = remembered
    if (!left || relatedTarget instanceof Element || target !== left.element) return
    // Someone who leaves a control that stays has moved on; one that vanishes, or is busy first, took
    // the focus along.
    setTimeout(() => {
      const stays = isShown(left.element) && !left.element.matches(':disabled')
      if (remembered === left && stays) remembered = null
    }, 0)
  }

  page.addEventListener('focusin', focused, true)
  page.addEventListener('blur', blurred, true)
  return {
    restore() {
      if (!remembered || isShown(remembered.element)) return
      if (!isFocusLost(page) && page.activeElement !== remembered.element) return
      const { near, within } = remembered
      // A page that only lies beneath the next one, or still shows, has not been left.
      const hasGone = !remembered.element.isConnected && !isOnScreen(remembered)
      const opener = hasGone && openers.findLast(isOnScreen)
      if (opener && returnTo(opener)) return
      const isLeaving = hasLeft(near)
      if (!isLeaving && goOnAt(remembered)) return
      const next = isLeaving
        ? // The next page may still be on its way, and the list does not stand for it.
          shownIn(within, ARRIVALS).findLast((title) => !near.includes(title))
        : (startOf(within) ?? startOf(page.body))
      // What takes its place may still be on its way.
      if (next) focusElement(next, { preventScroll: true })
    },
    stop() {
      remembered = null
      openers = []
      page.removeEventListener('focusin', focused, true)
      page.removeEventListener('blur', blurred, true)
    },
  }
}

/** A page that opens hides the one beneath. Who was typing there did not open it from the field. */
const isCovered = ({ element }: Place): boolean =>
  element.isConnected && !isShown(element) && !element.matches(TEXT_FIELDS)

/** The page beside a list was replaced as a whole: of what stood near, only the list is left. */
function hasLeft(near: HTMLElement[]): boolean {
  const title = near.findIndex((mark) => mark.matches(ARRIVALS))
  return title >= 0 && near.findIndex(isShown) > title
}

/** Where a page or a dialog begins that has changed as a whole. */
const startOf = (within: HTMLElement) =>
  shownIn(within, ARRIVALS).at(-1) ?? shownIn(within, HEADINGS)[0]
