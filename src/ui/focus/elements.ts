/** Finding and focusing parts of a web page. Phones have no such focus and never call these. */

// The web layer gives a dialog its role only after it has moved the focus in.
const MODAL_DIALOG = '[aria-modal="true"]'
export const HEADINGS = 'h1, h2, h3, [role="heading"]'
const CONTROLS = 'button:not(:disabled), [role="button"][tabindex="0"], a[href], [tabindex="0"]'
const FOCUSABLE =
  'button:not(:disabled), a[href], input:not(:disabled), textarea:not(:disabled), [tabindex="0"]'

/** Where people begin who were sent to a page: its title, or the line that they asked for. */
export const ARRIVALS = '[data-orvo-arrival]'
export const arrival: object = { dataSet: { orvoArrival: '' } }

export function focusElement(element: HTMLElement, options?: FocusOptions): void {
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) element.tabIndex = -1
  element.focus(options)
}

// Browsers before 2024 cannot tell what is hidden.
export const isShown = (element: Element): boolean =>
  element.isConnected && (element.checkVisibility?.({ visibilityProperty: true }) ?? true)

export const shownIn = (container: Element, selector: string): HTMLElement[] =>
  [...container.querySelectorAll<HTMLElement>(selector)].filter(isShown)

export const firstControl = (container?: Element | null): HTMLElement | null =>
  container?.querySelector<HTMLElement>(CONTROLS) ?? null

export const headingIn = (container?: HTMLElement | null): HTMLElement | null =>
  container?.querySelector<HTMLElement>(HEADINGS) ?? container ?? null

export const focusableIn = (container: Element): HTMLElement[] => [
  ...container.querySelectorAll<HTMLElement>(FOCUSABLE),
]

export const spokenName = (element: Element): string | null => element.getAttribute('aria-label')

/** The wrapper right around a dialog counts as inside it. */
export const isInModalDialog = (target: EventTarget | null): boolean =>
  target instanceof Element &&
  (target.closest(MODAL_DIALOG) !== null ||
    target.firstElementChild?.matches(MODAL_DIALOG) === true)

/**
 * No control has the focus: the browser then names the body, or no element at all. On a heading it only
 * rests, until whoever knows better takes it on.
 */
export const isFocusLost = ({ activeElement, body }: Document): boolean =>
  !activeElement || activeElement === body || activeElement.matches(HEADINGS)
