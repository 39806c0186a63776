import type { ErrorEvent } from '@sentry/react-native'

type KeyHistory = { times: number[]; sent: number; suppressed: number }

/** Lets one failure be heard without letting a loop of it flood the reports. */
export function createEventLimiter({
  perKey = 5,
  perKeyPerSession = 30,
  total = 30,
  windowMs = 60_000,
  maxKeys = 200,
  now = Date.now,
}: {
  perKey?: number
  perKeyPerSession?: number
  total?: number
  windowMs?: number
  maxKeys?: number
  now?: () => number
} = {}) {
  // A map keeps its keys in the order they came.
  const histories = new Map<string, KeyHistory>()
  let allTimes: number[] = []

  function historyOf(key: string): KeyHistory {
    const known = histories.get(key)
    if (known) return known
    const [oldest] = histories.keys()
    if (histories.size >= maxKeys && oldest !== undefined) histories.delete(oldest)
    const history = { times: [], sent: 0, suppressed: 0 }
    histories.set(key, history)
    return history
  }

  return {
    /** The event, perhaps with the number of those held back before it; null when it is held back. */
    admit(event: ErrorEvent | null): ErrorEvent | null {
      if (!event) return null
      const time = now()
      const isRecent = (earlier: number) => time - earlier < windowMs
      const history = historyOf(keyOf(event))
      history.times = history.times.filter(isRecent)
      allTimes = allTimes.filter(isRecent)

      if (
        history.times.length >= perKey ||
        history.sent >= perKeyPerSession ||
        allTimes.length >= total
      ) {
        history.suppressed += 1
        return null
      }

      history.times.push(time)
      allTimes.push(time)
      history.sent += 1
      if (history.suppressed === 0) return event
      const { suppressed } = history
      history.suppressed = 0
      return {
        ...event,
        contexts: { ...event.contexts, orvo: { ...event.contexts?.orvo, suppressed } },
      }
    },
  }
}

function keyOf(event: ErrorEvent): string {
  const exception = event.exception?.values?.[0]
  const code = event.tags?.errorCode ?? exception?.mechanism?.type ?? 'event'
  const name = event.tags?.errorName ?? exception?.type ?? 'message'
  return `${String(code)}|${String(name)}`
}
