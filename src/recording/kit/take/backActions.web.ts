export const BACK_ACTIONS: ReadonlySet<string> = new Set(['GO_BACK', 'POP'])

// The browser's own back button arrives as a reset to the page before.
const BROWSER_BACK = 'RESET'

export const isBackAction = (type: string): boolean =>
  BACK_ACTIONS.has(type) || type === BROWSER_BACK

/** By then the browser has already left the address; the page that stays gets it back. */
export function stayOnPage(type: string): void {
  if (type === BROWSER_BACK) window.history.forward()
}
