import { focusElement, focusableIn, isFocusLost, isInModalDialog, spokenName } from './elements'

const REMEMBERED = 5

/**
 * Puts the focus back on the page after a modal dialog closed and left it nowhere: on the control
 * it came from, on the one that took that control's place, or else where `fallback` says.
 */
export function watchDialogFocusReturn(
  page: Document,
  fallback: () => HTMLElement | null | undefined,
): () => void {
  let history: { element: HTMLElement; name: string | null }[] = []
  let check: ReturnType<typeof setTimeout> | undefined

  const remember = ({ target }: FocusEvent) => {
    if (!(target instanceof HTMLElement) || target === page.body || isInModalDialog(target)) return
    history = [...history, { element: target, name: spokenName(target) }].slice(-REMEMBERED)
  }

  // Any of these may close the dialog; whether it did shows one turn later.
  const mayClose = (event: Event) => {
    if (event instanceof KeyboardEvent && event.key !== 'Escape') return
    if (!isInModalDialog(event.target)) return
    const before = history.findLast(({ element }) => !isInModalDialog(element))
    clearTimeout(check)
    check = setTimeout(() => {
      if (!isFocusLost(page)) return
      if (before?.element.isConnected) before.element.focus()
      if (!isFocusLost(page)) return
      const target = (before && successor(before)) ?? fallback()
      if (target?.isConnected) focusElement(target)
    }, 0)
  }

  const successor = ({ element, name }: { element: HTMLElement; name: string | null }) =>
    element.isConnected || !name
      ? undefined
      : focusableIn(page.body).find(
          (candidate) => spokenName(candidate) === name && !isInModalDialog(candidate),
        )

  const closers = ['keydown', 'keyup', 'click', 'pointerdown']
  page.addEventListener('focusin', remember)
  for (const type of closers) page.addEventListener(type, mayClose, true)
  return () => {
    clearTimeout(check)
    page.removeEventListener('focusin', remember)
    for (const type of closers) page.removeEventListener(type, mayClose, true)
  }
}
