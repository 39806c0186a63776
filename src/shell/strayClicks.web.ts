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

const TEXT_FIELDS = 'input, textarea, [contenteditable="true"]'
const SECOND_PRESS_MS = 300

/** A key that is held, or pressed twice at once, is meant for what it was pressed on first, too. */
export function ignoreStrayKeys(): () => void {
  let pressed: EventTarget | null = null
  let pressedAt = -SECOND_PRESS_MS
  const check = (event: KeyboardEvent) => {
    const { key, target, repeat, timeStamp } = event
    const isSame = target === pressed
    const isSoon = timeStamp - pressedAt < SECOND_PRESS_MS
    if (key !== 'Enter' && key !== ' ') {
      // Whoever walks on by Tab means what they press next.
      pressedAt = -SECOND_PRESS_MS
    } else if (repeat ? key === 'Enter' && !(isSame && isTextField(target)) : !isSame && isSoon) {
      event.stopPropagation()
      event.preventDefault()
    } else if (!repeat) {
      pressed = target
      pressedAt = timeStamp
    }
  }
  document.addEventListener('keydown', check, true)
  return () => document.removeEventListener('keydown', check, true)
}

const isTextField = (target: EventTarget | null) =>
  target instanceof Element && target.matches(TEXT_FIELDS)
