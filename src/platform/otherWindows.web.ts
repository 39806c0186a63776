import type { ClaimFile, IsClaimedElsewhere, RunAlone } from './otherWindows.types'

// All windows of a browser share what is kept in it. The browser frees a lock when its page goes away,
// however it goes.

const lockOf = (address: string) => `orvo-file ${address}`
const claimedHere = new Set<string>()

export const claimFile: ClaimFile = (address) => {
  if (claimedHere.has(address)) return
  claimedHere.add(address)
  // Otherwise a browser short of space may clear what waits here.
  navigator.storage?.persist?.().catch(() => {})
  void navigator.locks?.request(lockOf(address), {}, () => new Promise<never>(() => {}))
}

export const isClaimedElsewhere: IsClaimedElsewhere = async (address) => {
  if (claimedHere.has(address)) return false
  const { held = [] } = (await navigator.locks?.query()) ?? {}
  return held.some(({ name }) => name === lockOf(address))
}

export const runAlone: RunAlone = (name, operation, signal) =>
  navigator.locks
    ? navigator.locks.request(`orvo-change ${name}`, signal ? { signal } : {}, operation)
    : operation()
