import { fallbackRowIndex } from '../navigation/panes/fallbackRow'
import { focusableIn, focusElement, HEADINGS, isShown, shownIn, spokenName } from './elements'

const LIST_ROW = '[data-orvo-list-row]'
const TODAY_ROW = '[data-orvo-today-row]'
const ROWS = `${LIST_ROW}, ${TODAY_ROW}`
const LINKS = '[role="link"], a[href]'
const OPENERS = `${LIST_ROW}, ${TODAY_ROW} :is(${LINKS})`
const SECOND_PRESS_MS = 1000

/** Where the keyboard was, told so that it can be found again once the control has gone. */
export type Place = {
  element: HTMLElement
  within: HTMLElement
  /** The row it belongs to and those that follow, then the headings it stands under, nearest first. */
  near: HTMLElement[]
}

export const placeOf = (element: HTMLElement, within: HTMLElement): Place => ({
  element,
  within,
  near: placesNear(element, within),
})

/** Whether the page shows on which it is, also when the control itself has gone. */
export function isOnScreen({ element, near }: Place): boolean {
  // Headings further up can be those of a list beside the page.
  const heading = near.findIndex((mark) => mark.matches(HEADINGS))
  return [element, ...near.slice(0, heading + 1)].some(isShown)
}

/**
 * Goes on at a place: on its control or the one of that name, its row, the next row, or the heading above.
 * It never lands on another control, which a second press of Enter would set off. False when nothing is left.
 */
export function goOnAt(place: Place): boolean {
  const next = isShown(place.element)
    ? place.element
    : (namesake(place) ?? rowInstead(place) ?? place.near.find(isShownHeading))
  if (!next) return false
  if (next !== place.element && next.matches(OPENERS)) ignoreSecondPress(next)
  focusElement(next, { preventScroll: true })
  return true
}

/** Goes on where a page was opened from that has gone. */
export function returnTo(place: Place): boolean {
  const isThere = goOnAt(place)
  // A keyboard has to see where it is; for everybody else the list stays as they left it.
  const focused = document.activeElement
  if (isThere && focused?.matches(':focus-visible')) focused.scrollIntoView({ block: 'nearest' })
  return isThere
}

const isShownHeading = (mark: HTMLElement) => mark.matches(HEADINGS) && isShown(mark)

const stands = (after: Element, mark: Element) =>
  Boolean(mark.compareDocumentPosition(after) & Node.DOCUMENT_POSITION_FOLLOWING)

function placesNear(element: HTMLElement, within: HTMLElement): HTMLElement[] {
  // The pages beneath the open one have headings and rows too.
  const marks = shownIn(within, `${HEADINGS}, ${ROWS}`)
  const at = marks.findLastIndex((mark) => mark === element || stands(element, mark))
  const last = marks[at]
  // What belongs to a list's row stands beside it, since a button holds no other.
  const row = last?.matches(LIST_ROW) ? last.parentElement : last
  const rows = row?.contains(element) ? marks.slice(at).filter((mark) => mark.matches(ROWS)) : []
  const headings = marks.slice(0, at + 1).filter((mark) => mark.matches(HEADINGS))
  return [...rows, ...headings.reverse()]
}

function namesake({ element, within, near }: Place): HTMLElement | undefined {
  // A "Cancel" leads back to what its form was opened with.
  const name = element.dataset.orvoOpenedBy ?? spokenName(element)
  if (name === null) return undefined
  const heading = near.find(isShownHeading)
  return focusableIn(within).find(
    (control) =>
      spokenName(control) === name &&
      isShown(control) &&
      // Other sections have a "Try again" of their own.
      (!heading || placesNear(control, within).find((mark) => mark.matches(HEADINGS)) === heading),
  )
}

/** What opens a row: the row itself, or on Today the first link in it. */
const openerOf = (row: HTMLElement | undefined) =>
  row?.matches(TODAY_ROW) ? row.querySelector<HTMLElement>(LINKS) : row

function rowInstead({ element, near }: Place): HTMLElement | undefined {
  const rows = near.filter((mark) => mark.matches(ROWS) && isShown(mark) && openerOf(mark))
  // On Today what was opened may stand in a later row by now.
  const marks = rows.map(({ dataset }) => ({
    id: dataset.orvoTodayRow ?? '',
    records: dataset.orvoRecords?.split(' ') ?? [],
  }))
  const { orvoTodayRow = null } = near[0]?.dataset ?? {}
  const { orvoRecord = null } = element.dataset
  return openerOf(rows[fallbackRowIndex(marks, orvoTodayRow, orvoRecord)]) ?? undefined
}

/** Whoever presses once more means what has gone, as after a deletion, and not the row in its place. */
export function ignoreSecondPress(row: HTMLElement): void {
  const ignore = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault()
    event.stopPropagation()
  }
  row.addEventListener('keydown', ignore)
  setTimeout(() => row.removeEventListener('keydown', ignore), SECOND_PRESS_MS)
}
