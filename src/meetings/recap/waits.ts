import { useEffect, useState } from 'react'

/** What a screen shows of something that passes by itself, and when it will next look different. */
export type PassingView = { nextChangeAtMs: number | null }

/** When a wait, told in minutes rounded up, next reads differently; at last when it is over. */
export function nextWaitChange(endsAtMs: number, nowMs: number): number {
  const minutesLeft = Math.max(0, Math.floor((endsAtMs - nowMs - 1) / 60_000))
  return endsAtMs - minutesLeft * 60_000
}

// Timers may fire early by a hair, and the view would then still be the old one.
const LOOK_AGAIN_MARGIN_MS = 50

/** Works a view out again only when it changes by itself. `sinceMs` is when its subject began. */
export function usePassingView<View extends PassingView>(
  sinceMs: number,
  viewAt: (nowMs: number) => View,
): View {
  const [lastLookMs, setLastLookMs] = useState(0)
  const view = viewAt(Math.max(lastLookMs, sinceMs))
  const { nextChangeAtMs } = view
  useEffect(() => {
    if (nextChangeAtMs === null) return
    const waitMs = Math.max(0, nextChangeAtMs - Date.now()) + LOOK_AGAIN_MARGIN_MS
    const timer = setTimeout(() => setLastLookMs(Date.now()), waitMs)
    return () => clearTimeout(timer)
  }, [nextChangeAtMs, lastLookMs])
  return view
}
