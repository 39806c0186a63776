import { type CallbackParams, paramsFromQueryString } from './callbackRules'

// Taken while the script loads: the router rewrites the address soon after.
let captured = takeFromAddress()

function takeFromAddress(): CallbackParams | null {
  if (typeof window === 'undefined') return null
  const { pathname, search } = window.location
  if (pathname !== '/oauth/callback' || !search) return null
  return paramsFromQueryString(search)
}

export const capturedCallback = (): CallbackParams | null => captured
export const clearCapturedCallback = (): void => void (captured = null)

/** Takes the code out of the address bar, where it would end up in the history and in links. */
export function hideCallbackAddress(): () => void {
  // The router writes the address it has read once more when the first page is drawn.
  const timer = setTimeout(() =>
    window.history.replaceState(window.history.state, '', window.location.pathname),
  )
  return () => clearTimeout(timer)
}
