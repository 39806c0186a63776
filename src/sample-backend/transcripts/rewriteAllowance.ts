const ALLOWANCE_MAX = 10
const REFILL_MS = 24 * 60_000

/**
 * How many recaps may be rewritten: ten in a row, then one every 24 minutes. All meetings share it.
 * `take` gives 0 when a rewrite may begin, else the wait in milliseconds.
 */
export function createRewriteAllowance(now: () => number) {
  let tokens = ALLOWANCE_MAX
  let countedFrom = now()

  return {
    take(): number {
      const instant = now()
      const periods = Math.max(0, Math.floor((instant - countedFrom) / REFILL_MS))
      tokens = Math.min(ALLOWANCE_MAX, tokens + periods)
      countedFrom += periods * REFILL_MS
      // A full allowance saves up no time.
      if (tokens === ALLOWANCE_MAX) countedFrom = instant
      if (tokens < 1) return Math.max(1, countedFrom + REFILL_MS - instant)
      tokens -= 1
      return 0
    },
  }
}
