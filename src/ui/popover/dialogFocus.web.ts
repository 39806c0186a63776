import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import type { View } from 'react-native'

const CONTROLS =
  'button, a[href], input, select, textarea, [contenteditable="true"], [tabindex]:not([tabindex^="-"])'

/** The focusable controls of a panel in document order, without disabled and hidden ones. */
function controlsIn(panel: Element): HTMLElement[] {
  return [...panel.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    (control) =>
      control.tabIndex >= 0 &&
      !control.matches(':disabled, [aria-disabled="true"]') &&
      // Browsers before 2024 cannot tell; a hidden control then only costs a press of Tab.
      (control.checkVisibility?.({ visibilityProperty: true }) ?? true) &&
      !control.closest('[aria-hidden="true"]'),
  )
}

function focusWithoutScrolling(element: HTMLElement) {
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) element.tabIndex = -1
  element.focus({ preventScroll: true })
}

// Keys belong to the dialog opened last.
const openPanels: HTMLElement[] = []

export function useDialogFocus(
  onClose: () => void,
  startAt?: RefObject<View | null>,
): RefObject<View | null> {
  const panelRef = useRef<View>(null)
  const close = useEffectEvent(onClose)

  useEffect(() => {
    const panel = panelRef.current as unknown as HTMLElement | null
    if (!panel) return
    openPanels.push(panel)
    const isInFront = () => openPanels.at(-1) === panel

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

    // React Native's web layer closes on the release of Escape too, but only after its fade has
    // ended. Stopping the event here leaves one dialog closed by one press.
    function closeOnEscape(event: KeyboardEvent) {
      if (event.key !== 'Escape' || event.defaultPrevented || !isInFront()) return
      event.preventDefault()
      event.stopPropagation()
      close()
    }

    // A turn later, once the web layer has noted where the focus was: it returns there at the end.
    const timer = setTimeout(() => {
      if (panel.contains(document.activeElement)) return
      const start = startAt?.current as unknown as HTMLElement | null | undefined
      const target =
        (start && controlsIn(start)[0]) ??
        panel.querySelector<HTMLElement>('[role="radio"][aria-checked="true"]') ??
        controlsIn(panel)[0] ??
        panel
      focusWithoutScrolling(target)
    })
    document.addEventListener('keydown', wrapTab, true)
    document.addEventListener('keyup', closeOnEscape, true)
    return () => {
      clearTimeout(timer)
      openPanels.splice(openPanels.indexOf(panel), 1)
      document.removeEventListener('keydown', wrapTab, true)
      document.removeEventListener('keyup', closeOnEscape, true)
    }
  }, [startAt])

  return panelRef
}
