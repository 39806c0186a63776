import { pageStorage } from '@/platform/pageStorage'
import { errorNameOnly } from '@/ui/handoff/errorNameOnly'

/** A link that waits while somebody signs in. An empty code: the link carried none. */
type PendingLink = { at: number; code: string }

const STORE_KEY = 'orvo.macs.pendingLink'
const PENDING_LINK_TTL_MS = 600_000

/** Keeps the code for after the sign-in, where there is a page to keep it. Never throws. */
export function rememberPendingLink(code: string | null, now: number = Date.now()): void {
  try {
    const pending: PendingLink = { at: now, code: code ?? '' }
    pageStorage()?.setItem(STORE_KEY, JSON.stringify(pending))
  } catch (error) {
    console.warn(`[macs] could not keep the code across sign-in: ${errorNameOnly(error)}`)
  }
}

/** When the waiting code was kept, if one still counts. */
export const peekPendingLinkAt = (now: number = Date.now()): number | null =>
  readPendingLink(now)?.at ?? null

export function takePendingLink(now: number = Date.now()): string | null {
  const pending = readPendingLink(now)
  try {
    pageStorage()?.removeItem(STORE_KEY)
  } catch (error) {
    console.warn(`[macs] could not forget the kept code: ${errorNameOnly(error)}`)
  }
  return pending?.code ?? null
}

function readPendingLink(now: number): PendingLink | null {
  try {
    const { at, code } = JSON.parse(pageStorage()?.getItem(STORE_KEY) ?? '{}') ?? {}
    const counts =
      typeof at === 'number' &&
      at <= now &&
      now - at <= PENDING_LINK_TTL_MS &&
      typeof code === 'string'
    return counts ? { at, code } : null
  } catch (error) {
    console.warn(`[macs] could not look at the kept code: ${errorNameOnly(error)}`)
    return null
  }
}
