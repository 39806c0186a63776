import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import type { ActivityPress, ActivityProps, HomeScreen } from '@/platform/homeScreen.types'

import {
  type ActivityStart,
  heartbeatDue,
  initialProps,
  propsFor,
  shouldSendUpdate,
  staleDateFor,
} from './activityRules'
import type { LiveActivityController } from './liveActivity.types'

export const LIVE_ACTIVITY_URL = 'orvo://live-activity'
export const STOP_TARGET = 'stop'

type Current = { id: string; info: ActivityStart; lastSent: ActivityProps; lastSentAt: number }
type EndReason = 'previous' | 'leftover' | 'recording' | 'stray' | 'orphaned'

/** Shows one recording at a time on the lock screen. Whatever fails here, the recording goes on. */
export function createNativeLiveActivity(
  system: HomeScreen,
  clock: () => number = Date.now,
): LiveActivityController {
  const warnOnce = createWarnOnce()
  const stopHandlers = new Set<() => void>()
  let current: Current | null = null
  let presses: { remove(): void } | null = null

  async function endActivity(id: string, reason: EndReason) {
    try {
      await system.endActivity(id)
    } catch (error) {
      if (isGone(error)) return
      warnOnce(`end:${reason}`, `could not end the ${reason} Live Activity`, error)
    }
  }
  async function send(id: string, props: ActivityProps, now: number) {
    try {
      await system.updateActivity(id, props, staleDateFor(now).getTime())
    } catch (error) {
      warnOnce('update', 'the Live Activity update was refused', error)
    }
  }
  const endAll = (reason: EndReason) =>
    system.activityIds().forEach((id) => void endActivity(id, reason))

  function end(reason: EndReason) {
    const ending = current
    current = null
    if (ending) void endActivity(ending.id, reason)
  }

  function pressed({ target, source }: ActivityPress) {
    if (target !== STOP_TARGET) return
    if (current?.id !== source) return endStray(source)
    for (const stop of [...stopHandlers]) {
      try {
        stop()
      } catch (error) {
        warn('a lock-screen Stop handler failed', error)
      }
    }
  }

  function endStray(id: string) {
    try {
      if (!system.activityIds().includes(id)) {
        return warn('Stop was pressed on a Live Activity that is no longer there')
      }
      void endActivity(id, 'stray')
      warn('Stop was pressed on a Live Activity that was not recording; it was ended')
    } catch (error) {
      warnOnce('stray', 'could not end a Live Activity that was not recording', error)
    }
  }

  return {
    start(info) {
      end('previous')
      try {
        endAll('leftover')
      } catch (error) {
        warnOnce(
          'leftovers',
          'could not end Live Activities left by an earlier run; starting a new one anyway',
          error,
        )
      }
      const now = clock()
      const props = initialProps(info, now)
      try {
        const id = system.startActivity(props, LIVE_ACTIVITY_URL, staleDateFor(now).getTime())
        current = { id, info, lastSent: props, lastSentAt: now }
      } catch (error) {
        warnOnce('start', 'Live Activity did not start; recording continues without it', error)
      }
    },

    update(state) {
      if (!current) return
      const now = clock()
      const next = propsFor(current.info, state, now)
      const isChanged = shouldSendUpdate(current.lastSent, next)
      if (!isChanged && !heartbeatDue(current.lastSentAt, now)) return
      const props = isChanged ? next : current.lastSent
      current = { ...current, lastSent: props, lastSentAt: now }
      void send(current.id, props, now)
    },

    isRunning: () => current !== null,
    end: () => end('recording'),

    onStopRequested(handler) {
      stopHandlers.add(handler)
      try {
        presses ??= system.addListener('onPress', pressed)
      } catch (error) {
        warnOnce('listen', 'could not listen for the lock-screen Stop button', error)
      }
      return () => {
        stopHandlers.delete(handler)
        if (stopHandlers.size > 0) return
        presses?.remove()
        presses = null
      }
    },

    endOrphans() {
      if (current) return
      try {
        endAll('orphaned')
      } catch (error) {
        warnOnce('orphans', 'could not look for Live Activities left by an earlier run', error)
      }
    },
  }
}

const isGone = (error: unknown) =>
  (error as { code?: unknown } | null)?.code === 'ERR_LIVE_ACTIVITY_NOT_FOUND' ||
  (error instanceof Error && error.message.includes("Can't find live activity"))

function warn(message: string, error?: unknown) {
  if (error === undefined) return console.warn(`[live-activity] ${message}`)
  console.warn(`[live-activity] ${message}: ${describeError(error)}`)
  captureException(error, 'recording.live_activity')
}

/** Updates come every second, and the same trouble need not be told of as often. */
function createWarnOnce() {
  const given = new Set<string>()
  return (key: string, message: string, error: unknown) => {
    const warning = `${key}\n${describeError(error)}`
    if (given.has(warning)) return
    given.add(warning)
    warn(message, error)
  }
}
