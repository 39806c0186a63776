import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'
import type { View } from 'react-native'

import { isShown } from '../focus/elements'

const CONTROLS =
  'button, a[href], input, select, textarea, [contenteditable="true"], [tabindex]:not([tabindex^="-"])'

/** The focusable controls of a panel in document order, without disabled and hidden ones. */
function controlsIn(panel: Element): HTMLElement[] {
  return [...panel.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    (control) =>
      control.tabIndex >= 0 &&
      !control.matches(':disabled, [aria-disabled="true"]') &&
      isShown(control) &&
      !control.closest('[aria-hidden="true"]'),
  )
}

function focusWithoutScrolling(element: HTMLElement) {
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) element.tabIndex = -1
  element.focus({ preventScroll: true })
}

const openDialogs: { panel: HTMLElement; takeFocus: () => void }[] = []

// Keys belong to the dialog opened last, unless a page that lies over it hides it.
const dialogInFront = () => openDialogs.findLast(({ panel }) => isShown(panel))

export function useDialogFocus(
  onClose: () => void,
  startAt?: RefObject<View | null>,
): RefObject<View | null> {
  const panelRef = useRef<View>(null)
  const close = useEffectEvent(onClose)

  // A field that asks for the focus has it by now, and loses it if another dialog closes for this one.
  const firstField = useRef<Element | null>(null)
  useLayoutEffect(() => {
    firstField.current = document.activeElement
  }, [])

  useEffect(() => {
    const panel = panelRef.current as unknown as HTMLElement | null
    if (!panel) return
    const dialog = { panel, takeFocus }
    openDialogs.push(dialog)
    const isInFront = () => dialogInFront() === dialog

    function wrapTab(event: KeyboardEvent) {
      if (event.key !== 'Tab' || !isInFront() || !panel) return
      const controls = controlsIn(panel)
      const [edge, opposite] = event.shiftKey
        ? [controls[0], controls.at(-1)]
        : [controls.at(-1), controls[0]]
      const focused = document.activeElement
      if (focused !== edge && controls.some((control) => control === focused)) return
      event.preventDefault()
      focusWithoutScrolling(opposite ?? panel)
    }

    // Letters on offer while one writes Japanese, or the system's file window, take the press of Escape
    // for themselves and leave only its release. Safari has ended the composition before it tells.
    let isEscaping = false
    function noteEscape({ key, isComposing, keyCode }: KeyboardEvent) {
      isEscaping = key === 'Escape' && !isComposing && keyCode !== 229 && isInFront()
    }

    // React Native's web layer closes on the release of Escape too, but only after its fade has
    // ended. Stopping the event here leaves one dialog closed by one press.
    function closeOnEscape(event: KeyboardEvent) {
      if (event.key !== 'Escape' || event.defaultPrevented || !isInFront()) return
      event.preventDefault()
      event.stopPropagation()
      if (isEscaping) close()
      isEscaping = false
    }

    function takeFocus() {
      if (!panel || panel.contains(document.activeElement)) return
      const start = startAt?.current as unknown as HTMLElement | null | undefined
      const target =
        (start && controlsIn(start)[0]) ??
        controlsIn(panel).find((control) => control === firstField.current) ??
        panel.querySelector<HTMLElement>('[role="radio"][aria-checked="true"]') ??
        controlsIn(panel)[0] ??
        panel
      focusWithoutScrolling(target)
    }

    // A turn later, once the web layer has noted where the focus was: it returns there at the end.
    const timer = setTimeout(takeFocus)
    document.addEventListener('keydown', wrapTab, true)
    document.addEventListener('keydown', noteEscape, true)
    document.addEventListener('keyup', closeOnEscape, true)
    return () => {
      clearTimeout(timer)
      const place = openDialogs.indexOf(dialog)
      openDialogs.splice(place, 1)
      // The web layer has just given the focus back to what opened this dialog, beneath any newer one.
      if (place < openDialogs.length) dialogInFront()?.takeFocus()
      document.removeEventListener('keydown', wrapTab, true)
      document.removeEventListener('keydown', noteEscape, true)
      document.removeEventListener('keyup', closeOnEscape, true)
    }
  }, [startAt])

  return panelRef
}
