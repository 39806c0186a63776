import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import type { View } from 'react-native'

import { isFocusLost } from '../../focus/elements'
import { ignoreSecondPress, type Place, placeOf, returnTo } from '../../focus/places'
import type { RecordReference } from '../records'
import { escapeClosesPane } from './splitRules'

const asElement = (view: View | null) => view as unknown as HTMLElement | null
const TEXT_FIELDS = 'input, textarea, select, [contenteditable="true"]'

const ROWS = ['[aria-current="page"]', '[data-orvo-list-row]:not([aria-disabled="true"])']

/** Puts the focus on the open row of a list, else on its first row. */
export function focusList(view: View | null): void {
  const list = asElement(view)
  if (!list) return
  const row = ROWS.map((rows) => list.querySelector<HTMLElement>(rows)).find(Boolean)
  if (row) return row.focus()
  list.tabIndex = -1
  list.focus({ preventScroll: true })
}

/** The control that brings a hidden list back. Pages beneath the open one have it too, unseen. */
function focusShowList(pane: View | null): void {
  const controls = asElement(pane)?.querySelectorAll<HTMLElement>('[aria-label="Show the list"]')
  Array.from(controls ?? [])
    .find((control) => control.offsetParent !== null)
    ?.focus()
}

/** A list that hides takes the focus with it, so the pane goes on. */
export function moveFocusToPane(list: View | null, pane: View | null): void {
  if (!asElement(list)?.contains(document.activeElement)) return
  // A turn later, when the pane has drawn its controls.
  setTimeout(() => focusShowList(pane))
}

type PaneFocus = {
  pane: RefObject<View | null>
  list: RefObject<View | null>
  record: RecordReference | null
  close: () => void
}

/** Escape closes the pane; the focus goes back to where the record was opened from. */
export function useEscapeClosesPane({ pane, list, record, close }: PaneFocus): void {
  const isOpen = record !== null
  const openedFrom = useRef<Place | null>(null)
  const closePane = useEffectEvent(close)

  useEffect(() => {
    const note = ({ target }: FocusEvent) => {
      if (isFocusLost(document)) return
      const column = asElement(list.current)
      if (target instanceof HTMLElement && column?.contains(target))
        openedFrom.current = placeOf(target, column)
    }
    document.addEventListener('focusin', note)
    return () => document.removeEventListener('focusin', note)
  }, [list])

  useEffect(() => {
    if (!isOpen) return
    const column = list.current
    const page = pane.current
    const onKey = (event: KeyboardEvent) => {
      const target = event.target instanceof HTMLElement ? event.target : null
      const closes = escapeClosesPane({
        key: event.key,
        defaultPrevented: event.defaultPrevented,
        insidePane: Boolean(target && asElement(pane.current)?.contains(target)),
        inTextField: Boolean(target?.closest(TEXT_FIELDS)),
        overlayOpen: document.querySelector('[aria-modal="true"]') !== null,
      })
      if (!closes) return
      event.preventDefault()
      closePane()
    }
    document.addEventListener('keydown', onKey)
    return () => {
      document.removeEventListener('keydown', onKey)
      // The page that held the focus has gone with the record.
      setTimeout(() => {
        if (!isFocusLost(document)) return
        if (!openedFrom.current || !returnTo(openedFrom.current)) {
          focusList(column)
          if (document.activeElement instanceof HTMLElement)
            ignoreSecondPress(document.activeElement)
        }
        // A hidden list takes no focus.
        if (isFocusLost(document)) focusShowList(page)
      })
    }
  }, [isOpen, pane, list])
}
