import { useMemo } from 'react'

import { useBackgroundRun } from '@/foundations/background/useBackgroundRun'
import { describeError } from '@/foundations/errors/errorTexts'
import { captureException, isExpectedError } from '@/foundations/reporting/reporting'
import { notifications } from '@/platform/notices/notifications'
import { useToday } from '@/today/useToday'

import { reportNudgePermission } from './nudgePermission'
import { useNudgeSetting } from './nudgeSetting'
import { forgetNudges, type NudgeSyncInput, syncNudges } from './syncNudges'

/** Keeps the daily nudges of the coming week in step while signed in, and takes them away afterwards. */
export const useNudgeSync: () => void = notifications.areSupported ? useSync : () => {}

function useSync(): void {
  const input = useNudgeInput()

  async function sync(isStopped: () => boolean) {
    if (!input) return
    try {
      const { permission } = await syncNudges({ ...input, now: new Date() }, undefined, isStopped)
      if (!isStopped()) reportNudgePermission(input.enabled ? permission : null)
    } catch (error) {
      if (isStopped()) {
        console.warn(`[nudge] sync failed after sign-out: ${describeError(error)}`)
        return
      }
      console.warn(`[nudge] sync failed: ${describeError(error)}`)
      const cause = error instanceof Error && error.cause !== undefined ? error.cause : error
      if (!isExpectedError(cause)) captureException(error, 'nudge.sync')
    }
  }

  useBackgroundRun(sync, input, (ended) => {
    reportNudgePermission(null)
    void forgetNudges(ended)
  })
}

/** null while it is not known what the nudges should be: then they stay as they are. */
function useNudgeInput(): Omit<NudgeSyncInput, 'now'> | null {
  const { query, userZone } = useToday()
  const { choice, time, loaded, readFailed } = useNudgeSetting()
  const enabled = choice === 'on'
  const today = query.status === 'success' ? query.data : null
  const zone = userZone.source === 'user' ? userZone.zone : null
  const isKnown = loaded && !readFailed && (!enabled || Boolean(zone && today))
  // A new object starts a sync, so it stays the same for as long as it says the same.
  return useMemo(
    () => (isKnown ? { enabled, today, time, zone: zone ?? 'UTC' } : null),
    [isKnown, enabled, today, time, zone],
  )
}
