import { type CallbackParams, paramsFromQueryString } from './callbackRules'

// Taken while the script loads: a code in the address bar would end up in the history and in links.
let captured = takeFromAddress()

function takeFromAddress(): CallbackParams | null {
  if (typeof window === 'undefined') return null
  const { pathname, search } = window.location
  if (pathname !== '/oauth/callback' || !search) return null
  window.history.replaceState(window.history.state, '', pathname)
  return paramsFromQueryString(search)
}

export const capturedCallback = (): CallbackParams | null => captured
export const clearCapturedCallback = (): void => void (captured = null)
