import {
  ARRIVALS,
  focusElement,
  focusableIn,
  HEADINGS,
  isFocusLost,
  isShown,
  shownIn,
  spokenName,
} from './elements'

const ROWS = '[data-orvo-list-row]'

type Remembered = {
  element: HTMLElement
  within: HTMLElement
  /** The row it belongs to and the next one, then the headings it stands under, nearest first. */
  near: HTMLElement[]
}

/**
 * Keeps the focus in place when the focused control is replaced or removed: on the control of that name,
 * its row, the next row, or the heading above. It never lands on another control, which a second press of
 * Enter would set off.
 */
export function trackFocusWithin(
  page: Document,
  container: (focused: HTMLElement) => HTMLElement | null | undefined,
): { restore: () => void; stop: () => void } {
  let remembered: Remembered | null = null

  const focused = ({ target }: FocusEvent) => {
    remembered = null
    if (!(target instanceof HTMLElement)) return
    const within = container(target)
    if (!within?.contains(target)) return
    remembered = { element: target, within, near: placesNear(target, within) }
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
      const next = hasLeft(near)
        ? // The next page may still be on its way, and the list does not stand for it.
          shownIn(within, ARRIVALS).findLast((title) => !near.includes(title))
        : (successorOf(remembered) ?? startOf(within) ?? startOf(page.body))
      // What takes its place may still be on its way.
      if (next) focusElement(next, { preventScroll: true })
    },
    stop() {
      remembered = null
      page.removeEventListener('focusin', focused, true)
      page.removeEventListener('blur', blurred, true)
    },
  }
}

const stands = (after: Element, mark: Element) =>
  Boolean(mark.compareDocumentPosition(after) & Node.DOCUMENT_POSITION_FOLLOWING)

function placesNear(element: HTMLElement, within: HTMLElement): HTMLElement[] {
  // The pages beneath the open one have headings and rows too.
  const marks = shownIn(within, `${HEADINGS}, ${ROWS}`)
  const at = marks.findLastIndex((mark) => mark === element || stands(element, mark))
  const isRow = (mark: HTMLElement) => mark.matches(ROWS)
  const isBesideRow = marks[at]?.parentElement?.contains(element)
  const rows = isBesideRow ? marks.slice(at, at + 2).filter(isRow) : []
  const headings = marks.slice(0, at + 1).filter((mark) => mark.matches(HEADINGS))
  return [...rows, ...headings.reverse()]
}

function successorOf({ element, within, near }: Remembered): HTMLElement | undefined {
  // A "Cancel" leads back to what its form was opened with.
  const name = element.dataset.orvoOpenedBy ?? spokenName(element)
  const place = near.find(isShown)
  const heading = near.find((mark) => isShown(mark) && mark.matches(HEADINGS))
  const sameName = focusableIn(within).find(
    (control) =>
      name !== null &&
      spokenName(control) === name &&
      isShown(control) &&
      // Other sections have a "Try again" of their own.
      (!heading || placesNear(control, within).find((mark) => mark.matches(HEADINGS)) === heading),
  )
  return sameName ?? place
}

/** The page beside a list was replaced as a whole: of what stood near, only the list is left. */
function hasLeft(near: HTMLElement[]): boolean {
  const title = near.findIndex((mark) => mark.matches(ARRIVALS))
  return title >= 0 && near.findIndex(isShown) > title
}

/** Where a page or a dialog begins that has changed as a whole. */
const startOf = (within: HTMLElement) =>
  shownIn(within, ARRIVALS).at(-1) ?? shownIn(within, HEADINGS)[0]
