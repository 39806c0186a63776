import {
  ensureNotificationChannels,
  immediateTrigger,
} from '@/foundations/notifications/notificationChannels'
import { captureException, captureMessage } from '@/foundations/reporting/reporting'
import { notifications } from '@/platform/notices/notifications'

import { LIMIT_REACHED_NOTIFICATION, limitNearNotification, type LimitNotice } from './lengthLimit'
import { warn } from './warn'

/** Tells of a recording while the app is not on screen. Nothing here ever rejects. */
export type RecorderNotifier = {
  /** Asks for the permission if need be, and answers whether notifications may be shown. */
  prepare(): Promise<boolean>
  meetingOver(): Promise<void>
  recordingPaused(): Promise<void>
  saveFailed(): Promise<void>
  limitNear(notice: LimitNotice): Promise<void>
  stoppedAtLimit(): Promise<void>
  /** Takes away all that is shown, and all that is still on its way. */
  clear(): Promise<void>
}

export const noopNotifier: RecorderNotifier = {
  prepare: async () => false,
  meetingOver: async () => {},
  recordingPaused: async () => {},
  saveFailed: async () => {},
  limitNear: async () => {},
  stoppedAtLimit: async () => {},
  clear: async () => {},
}

export const SCHEDULE_TIMEOUT_MS = 5000
export const DISMISS_TIMEOUT_MS = 3000

/** One notification at most stands in each. */
type Slot = 'state' | 'limit_ten' | 'limit_one' | 'stopped'

type Notice = {
  label: string
  slot: Slot
  /** Slots whose notices this one makes out of date. */
  replaces?: readonly Slot[]
  title: string
  body: string
}

const MEETING_OVER: Notice = {
  label: 'meeting over',
  slot: 'state',
  title: 'Meeting over?',
  body: 'Orvo is still recording. Open Orvo to stop and get the recap, or keep recording.',
}
const RECORDING_PAUSED: Notice = {
  label: 'recording paused',
  slot: 'state',
  title: 'Recording paused',
  body: 'A call or another app took the microphone. Open Orvo to resume.',
}
const SAVE_FAILED: Notice = {
  label: 'save failed',
  slot: 'state',
  title: 'Recording not saved',
  body: 'Open Orvo to try saving it again.',
}
const STOPPED_AT_LIMIT: Notice = {
  label: 'stopped at limit',
  slot: 'stopped',
  replaces: ['limit_ten', 'limit_one'],
  ...LIMIT_REACHED_NOTIFICATION,
}
const limitNear = (notice: LimitNotice): Notice => ({
  label: `limit ${notice}`,
  ...(notice === 'one_minute'
    ? { slot: 'limit_one', replaces: ['limit_ten'] }
    : { slot: 'limit_ten' }),
  ...limitNearNotification(notice),
})

export function createSystemNotifier(): RecorderNotifier {
  let enabled = false
  /** Raised by every `clear`: what was asked for before it no longer counts. */
  let generation = 0
  let queue: Promise<void> = Promise.resolve()
  const shown = new Map<Slot, string>()

  const inTurn = (step: () => Promise<void>) => (queue = queue.then(step))

  async function post(notice: Notice): Promise<void> {
    if (!enabled) return
    const asked = generation
    const isDropped = () => asked !== generation
    await inTurn(async () => {
      if (isDropped()) return
      try {
        for (const slot of [notice.slot, ...(notice.replaces ?? [])]) {
          const old = shown.get(slot)
          if (old === undefined) continue
          shown.delete(slot)
          await takeAway(old)
          if (isDropped()) return
        }
        const identifier = await show(notice)
        if (identifier === null) return
        if (isDropped()) await takeAway(identifier)
        else shown.set(notice.slot, identifier)
      } catch (error) {
        warn(`could not post the "${notice.label}" notification`, error)
        captureException(error, 'recording.notify', { tags: { op: tagOf(notice.label) } })
      }
    })
  }

  return {
    async prepare() {
      try {
        await ensureNotificationChannels()
        const known = await notifications.permission()
        enabled = known.granted || (known.canAskAgain && (await notifications.ask()).granted)
      } catch (error) {
        enabled = false
        warn('notification permission check failed; using the in-app prompt only', error)
        captureException(error, 'recording.notify_permission')
      }
      return enabled
    },
    meetingOver: () => post(MEETING_OVER),
    recordingPaused: () => post(RECORDING_PAUSED),
    saveFailed: () => post(SAVE_FAILED),
    limitNear: (notice) => post(limitNear(notice)),
    stoppedAtLimit: () => post(STOPPED_AT_LIMIT),
    clear() {
      generation += 1
      return inTurn(async () => {
        const old = [...shown.values()]
        shown.clear()
        for (const identifier of old) await takeAway(identifier)
      })
    },
  }
}

/** null when the system took too long; the notification is taken away again if it still comes. */
async function show({ label, title, body }: Notice): Promise<string | null> {
  const identifier = await within(
    SCHEDULE_TIMEOUT_MS,
    notifications.show({ title, body }, immediateTrigger('recording')),
    {
      done: (late) => void takeAway(late),
      failed: (error) =>
        warn(`could not post the "${label}" notification (after the wait for it ended)`, error),
    },
  )
  if (identifier !== TIMED_OUT) return identifier
  console.warn(
    `[recording] posting the "${label}" notification took longer than ${SCHEDULE_TIMEOUT_MS} ms; not waiting for it`,
  )
  captureMessage('recording.notify_timeout', { tags: { op: tagOf(label) } })
  return null
}

async function takeAway(identifier: string): Promise<void> {
  try {
    const outcome = await within(DISMISS_TIMEOUT_MS, notifications.dismiss(identifier), {
      done: () => {},
      failed: (error) =>
        warn(`could not remove notification ${identifier} (after the wait for it ended)`, error),
    })
    if (outcome !== TIMED_OUT) return
    console.warn(
      `[recording] removing notification ${identifier} took longer than ${DISMISS_TIMEOUT_MS} ms; not waiting for it`,
    )
    captureMessage('recording.notify_timeout', { tags: { op: 'dismiss' } })
  } catch (error) {
    warn(`could not remove notification ${identifier}`, error)
  }
}

const TIMED_OUT = Symbol('timed out')

/** Waits for an operation no longer than it is allowed; what comes of it later goes to `late`. */
function within<T>(
  limitMs: number,
  operation: Promise<T>,
  late: { done: (value: T) => void; failed: (error: unknown) => void },
): Promise<T | typeof TIMED_OUT> {
  return new Promise((resolve, reject) => {
    let isLate = false
    const timer = setTimeout(() => {
      isLate = true
      resolve(TIMED_OUT)
    }, limitMs)
    operation.then(
      (value) => {
        clearTimeout(timer)
        if (isLate) late.done(value)
        else resolve(value)
      },
      (error: unknown) => {
        clearTimeout(timer)
        if (isLate) late.failed(error)
        else reject(error)
      },
    )
  })
}

const tagOf = (label: string) => label.replace(/\W+/g, '_')
