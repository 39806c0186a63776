import { pageStorage } from '@/platform/storage/pageStorage'
import type { PageStorage } from '@/platform/storage/pageStorage.types'
import { errorNameOnly } from '@/ui/handoff/errorNameOnly'

// What the window must still know after a reload of its page.
const REPORT_PREFIX = 'orvo.macShell.reportSession:'
const SIGNED_OUT_KEY = 'orvo.macShell.signedOutHere'

let hasWarned = false

/** A storage that fails counts as empty, with one warning for each load of the page. */
function tryStorage<Value>(action: (storage: PageStorage) => Value): Value | null {
  try {
    const storage = pageStorage()
    return storage && action(storage)
  } catch (error) {
    if (!hasWarned)
      console.warn(`[mac-shell] this page's storage cannot be used: ${errorNameOnly(error)}`)
    hasWarned = true
    return null
  }
}

const isSet = (key: string) => tryStorage((storage) => storage.getItem(key)) !== null
const set = (key: string) => void tryStorage((storage) => storage.setItem(key, '1'))
const clear = (key: string) => void tryStorage((storage) => storage.removeItem(key))

/** This session came from the Mac app, which has not yet accepted it. */
export const markSessionToReport = (sessionId: string): void => set(REPORT_PREFIX + sessionId)
export const sessionNeedsReport = (sessionId: string): boolean => isSet(REPORT_PREFIX + sessionId)
export const forgetSessionReport = (sessionId: string): void => clear(REPORT_PREFIX + sessionId)

export function forgetOtherSessionReports(sessionId: string): void {
  const keys = tryStorage((storage) => storage.keys()) ?? []
  for (const key of keys) {
    if (key.startsWith(REPORT_PREFIX) && key !== REPORT_PREFIX + sessionId) clear(key)
  }
}

/** The user signed out in this window, and the Mac app has not confirmed that it did too. */
export const rememberSignedOutHere = (): void => set(SIGNED_OUT_KEY)
export const signedOutHereRemembered = (): boolean => isSet(SIGNED_OUT_KEY)
export const forgetSignedOutHere = (): void => clear(SIGNED_OUT_KEY)
