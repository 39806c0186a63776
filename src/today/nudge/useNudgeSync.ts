import { useEffect, useEffectEvent, useRef } from 'react'

import { createSingleRun, type SingleRun } from '@/foundations/background/singleRun'
import { describeError } from '@/foundations/errors/errorTexts'
import { captureException, isExpectedError } from '@/foundations/reporting/reporting'
import { notifications } from '@/platform/notices/notifications'
import { onForeground } from '@/platform/onForeground'

import { useToday } from '../useToday'
import { reportNudgePermission } from './nudgePermission'
import { useNudgeSetting } from './nudgeSetting'
import { forgetNudges, type NudgeSyncInput, syncNudges } from './syncNudges'

/** Keeps the daily nudges of the coming week in step while signed in, and takes them away afterwards. */
export function useNudgeSync(): void {
  const input = useNudgeInput()
  const sync = useRef<SingleRun | null>(null)

  const runOnce = useEffectEvent(async (isStopped: () => boolean) => {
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
  })

  useEffect(() => {
    if (!notifications.areSupported) return
    const single = createSingleRun((isStopped) => runOnce(isStopped))
    sync.current = single
    const stopListening = onForeground(() => void single.run())
    return () => {
      stopListening()
      sync.current = null
      reportNudgePermission(null)
      void forgetNudges(single.stop())
    }
  }, [])

  const { enabled, today, time, zone } = input ?? {}
  useEffect(() => {
    if (enabled !== undefined) void sync.current?.run()
  }, [enabled, today, time, zone])
}

/** null while it is not known what the nudges should be: then they stay as they are. */
function useNudgeInput(): Omit<NudgeSyncInput, 'now'> | null {
  const { query, userZone } = useToday()
  const { choice, time, loaded, readFailed } = useNudgeSetting()
  const enabled = choice === 'on'
  const today = query.status === 'success' ? query.data : null
  const zone = userZone.source === 'user' ? userZone.zone : null
  if (!loaded || readFailed || (enabled && (!zone || !today))) return null
  return { enabled, today, time, zone: zone ?? 'UTC' }
}
