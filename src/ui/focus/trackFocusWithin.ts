import { focusElement, focusableIn, isFocusLost, spokenName } from './elements'

type Remembered = { element: HTMLElement; name: string | null; position: number }

/** Keeps a list's focus in place when the focused row is replaced or removed. */
export function trackFocusWithin(
  page: Document,
  container: () => HTMLElement | null | undefined,
): { restore: () => void; stop: () => void } {
  let remembered: Remembered | null = null

  const remember = (element: HTMLElement, within: HTMLElement) => {
    const position = focusableIn(within).indexOf(element)
    remembered = { element, name: spokenName(element), position }
  }

  const focused = ({ target }: FocusEvent) => {
    const within = container()
    remembered = null
    if (target instanceof HTMLElement && within?.contains(target)) remember(target, within)
  }

  const blurred = ({ target, relatedTarget }: FocusEvent) => {
    const left = remembered
    if (!left || relatedTarget instanceof Element || target !== left.element) return
    // Someone who leaves a control that stays has moved on; one that vanishes, or is busy first, took
    // the focus along.
    setTimeout(() => {
      const stays = left.element.isConnected && !left.element.matches(':disabled')
      if (remembered === left && stays) remembered = null
    }, 0)
  }

  page.addEventListener('focusin', focused, true)
  page.addEventListener('blur', blurred, true)
  return {
    restore() {
      const within = container()
      if (!remembered || remembered.element.isConnected || !within || !isFocusLost(page)) return
      const { name, position } = remembered
      const controls = focusableIn(within)
      const next =
        (name ? controls.find((control) => spokenName(control) === name) : undefined) ??
        controls[position]
      remembered = null
      if (!next) return
      focusElement(next)
      remember(next, within)
    },
    stop() {
      remembered = null
      page.removeEventListener('focusin', focused, true)
      page.removeEventListener('blur', blurred, true)
    },
  }
}
