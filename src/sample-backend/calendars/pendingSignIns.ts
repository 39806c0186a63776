import { pageSession } from './browserPage'

const STORAGE_KEY = 'orvo.mock.calendar.states'

const errorName = (error: unknown) => (error instanceof Error ? error.name : 'NonError')

/**
 * The calendar sign-ins that were started and not yet finished. A browser leaves the page for the
 * sign-in and loads it anew afterwards, so there they are kept beside the page.
 */
export function createPendingSignIns() {
  const states = new Set(readStates())

  const keep = () => {
    try {
      pageSession()?.setItem(STORAGE_KEY, JSON.stringify([...states]))
    } catch (error) {
      console.warn(`[mock] could not keep the pending calendar sign-ins: ${errorName(error)}`)
    }
  }

  return {
    add(state: string) {
      states.add(state)
      keep()
    },
    /** Uses a state up, and tells whether it was pending. */
    take(state: string): boolean {
      const wasPending = states.delete(state)
      keep()
      return wasPending
    },
  }
}

function readStates(): string[] {
  try {
    const kept: unknown = JSON.parse(pageSession()?.getItem(STORAGE_KEY) ?? '[]')
    if (!Array.isArray(kept)) throw new TypeError('Not a list')
    return kept.filter((state) => typeof state === 'string')
  } catch (error) {
    console.warn(`[mock] could not read the pending calendar sign-ins: ${errorName(error)}`)
    return []
  }
}
