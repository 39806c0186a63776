import { pageStorage } from '@/platform/storage/pageStorage'
import { errorNameOnly } from '@/ui/handoff/errorNameOnly'

const PENDING_TTL_MS = 600_000

type PendingItem<Value> = {
  remember: (value: Value, now?: number) => void
  /** When it was kept, if it still counts. */
  peekAt: (now?: number) => number | null
  take: (now?: number) => Value | null
}

/**
 * Something that waits in the page while somebody signs in, for ten minutes at most. On a phone nothing is
 * kept. Never throws. `name` is what the log calls it.
 */
export function createPendingItem<Value>(
  storeKey: string,
  name: string,
  accept: (stored: unknown) => Value | null,
): PendingItem<Value> {
  const warn = (what: string, error: unknown) =>
    console.warn(`[macs] could not ${what}: ${errorNameOnly(error)}`)

  function read(now: number): { at: number; value: Value } | null {
    try {
      const { at, value: stored } = JSON.parse(pageStorage()?.getItem(storeKey) ?? 'null') ?? {}
      const value =
        typeof at === 'number' && at <= now && now - at <= PENDING_TTL_MS ? accept(stored) : null
      return value === null ? null : { at, value }
    } catch (error) {
      warn(`look at the kept ${name}`, error)
      return null
    }
  }

  return {
    remember(value, now = Date.now()) {
      try {
        pageStorage()?.setItem(storeKey, JSON.stringify({ at: now, value }))
      } catch (error) {
        warn(`keep the ${name} across sign-in`, error)
      }
    },
    peekAt: (now = Date.now()) => read(now)?.at ?? null,
    take(now = Date.now()) {
      const pending = read(now)
      try {
        pageStorage()?.removeItem(storeKey)
      } catch (error) {
        warn(`forget the kept ${name}`, error)
      }
      return pending?.value ?? null
    },
  }
}
