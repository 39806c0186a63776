const HALVES = ['mousedown', 'click'] as const
const CONTROLS = 'button, a[href], input, select, textarea, label, [role], [tabindex]'
const controlAt = ({ target }: MouseEvent) =>
  target instanceof Element ? target.closest(CONTROLS) : null

/**
 * The second half of a double click is meant for what was clicked first. Where a page or a dialog has
 * come or gone in between, it must not press what happens to stand there by then.
 */
export function ignoreStrayClicks(): () => void {
  let pressed: Element | null = null
  const check = (event: MouseEvent) => {
    const control = controlAt(event)
    if (event.detail <= 1) {
      pressed = control
    } else if (control !== pressed) {
      event.stopPropagation()
      // The press would select the new page's text, and a link would load its page anew.
      event.preventDefault()
    }
  }
  for (const type of HALVES) document.addEventListener(type, check, true)
  return () => {
    for (const type of HALVES) document.removeEventListener(type, check, true)
  }
}
