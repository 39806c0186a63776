import type { LiveActivity } from '@/widgets/liveActivity.types'

import type { RecordingKind } from './recorderState'
import { warn } from './warn'

const UPDATE_EVERY_MS = 1000

/** Shows a take outside the app. That is a courtesy: whatever fails here, the take goes on. */
export function createLockScreenView(activity: LiveActivity, kind: RecordingKind) {
  let toldMs = 0

  function attempt(failure: string, act: () => void) {
    try {
      act()
    } catch (error) {
      warn(failure, error)
    }
  }
  const update = (elapsedMs: number, paused: boolean) =>
    attempt('Live Activity update failed', () => activity.update({ elapsedMs, paused }))

  return {
    start: (startedAt: string) =>
      attempt('Live Activity did not start', () => activity.start({ kind, startedAt })),
    update,
    /** For every reading of the recorder; passes on one a second. */
    measured(elapsedMs: number) {
      if (elapsedMs - toldMs < UPDATE_EVERY_MS) return
      toldMs = elapsedMs
      update(elapsedMs, false)
    },
    /** The system may have ended it while the app was away. */
    startAgain: (startedAt: string, elapsedMs: number, paused: boolean) =>
      attempt('Live Activity did not start on coming back', () => {
        if (activity.isRunning()) return
        activity.start({ kind, startedAt })
        activity.update({ elapsedMs, paused })
      }),
    onStopPressed(stop: () => void): () => void {
      let unsubscribe = () => {}
      attempt('could not listen for Stop on the Live Activity', () => {
        unsubscribe = activity.onStopRequested(stop)
      })
      return unsubscribe
    },
    end: () => attempt('Live Activity did not end', () => activity.end()),
  }
}

export type LockScreenView = ReturnType<typeof createLockScreenView>
