import { fallbackRowIndex } from '../navigation/panes/fallbackRow'
import { focusableIn, focusElement, HEADINGS, isShown, shownIn, spokenName } from './elements'

const LIST_ROW = '[data-orvo-list-row]'
const TODAY_ROW = '[data-orvo-today-row]'
const ROWS = `${LIST_ROW}, ${TODAY_ROW}`
const LINKS = '[role="link"], a[href]'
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
export const isOnScreen = ({ element, near }: Place): boolean => [element, ...near].some(isShown)

/**
 * Goes on at a place: on its control or the one of that name, its row, the next row, or the heading above.
 * It never lands on another control, which a second press of Enter would set off. False when nothing is left.
 */
export function goOnAt(place: Place): boolean {
  const same = isShown(place.element) ? place.element : namesake(place)
  const row = same ? undefined : rowInstead(place)
  const next = same ?? row ?? place.near.find(isShownHeading)
  if (!next) return false
  if (row) ignoreSecondPress(row)
  focusElement(next, { preventScroll: true })
  return true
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

function rowInstead({ element, within, near }: Place): HTMLElement | undefined {
  const rows = near.filter((mark) => mark.matches(ROWS) && isShown(mark) && openerOf(mark))
  const id = near[0]?.dataset.orvoTodayRow
  if (id === undefined) return rows[0]
  // What was opened may stand in another row of Today by now.
  rows.push(...shownIn(within, TODAY_ROW).filter(openerOf))
  const marks = rows.map(({ dataset }) => ({
    id: dataset.orvoTodayRow ?? '',
    records: dataset.orvoRecords?.split(' ') ?? [],
  }))
  return (
    openerOf(rows[fallbackRowIndex(marks, id, element.dataset.orvoRecord ?? null)]) ?? undefined
  )
}

/** Whoever presses once more means what has gone, as after a deletion, and not the row in its place. */
function ignoreSecondPress(row: HTMLElement): void {
  const ignore = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault()
    event.stopPropagation()
  }
  row.addEventListener('keydown', ignore)
  setTimeout(() => row.removeEventListener('keydown', ignore), SECOND_PRESS_MS)
}
