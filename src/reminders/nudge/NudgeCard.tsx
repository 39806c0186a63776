/*
 * Shows one of three things: nothing, an offer to turn the daily nudge on, or a notice that a
 * nudge switched on cannot ring. The stored choice and the last reported permission decide which.
 * Accepting asks the system first, then saves the choice, then reports the answer, so a refusal
 * turns the offer into the notice.
 */
import { useState } from 'react'

import type { NotificationAnswer } from '@/foundations/notifications/notificationPermission'
import { logFailure } from '@/foundations/reporting/logFailure'
import { notifications } from '@/platform/notices/notifications'
import { Button } from '@/ui/controls/Button'
import { turnOnNotifications } from '@/ui/handoff/turnOnNotifications'
import { Notice } from '@/ui/states/Notice'
import { AppText } from '@/ui/text/AppText'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'

import { NUDGE_DENIED } from './NudgeDeniedNote'
import { reportNudgePermission, useNudgePermission } from './nudgePermission'
import { type NudgeScheduler, systemNudgeScheduler } from './nudgeScheduler'
import { saveNudgeSetting, useNudgeSetting } from './nudgeSetting'

type NudgeCardProps = {
  /** Today lists something. */
  hasRows: boolean
  scheduler?: Pick<NudgeScheduler, 'permission'>
}

/** Offers the daily nudge once, and says when it cannot ring. */
export function NudgeCard({ hasRows, scheduler = systemNudgeScheduler }: NudgeCardProps) {
  // React needs the same hooks on each render, so they run before the first early return.
  const { choice, loaded, readFailed } = useNudgeSetting()
  const permission = useNudgePermission()
  const size = useRowButtonSize()
  const [busy, setBusy] = useState(false)

  if (!notifications.areSupported) return null
  // Comes before the checks on loading and rows: who chose the nudge is told of the refusal even
  // when Today is empty.
  if (choice === 'on' && permission === 'denied') {
    return (
      <Notice
        icon="bell.slash"
        title={NUDGE_DENIED}
        accessibilityRole="alert"
        clearRecord
        actions={
          <Button
            label="Open Settings"
            size={size}
            block={false}
            onPress={() => void turnOnNotifications()}
          />
        }
      />
    )
  }
  // Either answer ends the offer, `off` as much as `on`. A setting not read yet, or unreadable,
  // may hold an answer, so nothing is offered then.
  if (!loaded || readFailed || choice || !hasRows) return null

  async function accept() {
    setBusy(true)
    const answer = await askForNudges(scheduler)
    // Saved as `on` even after a refusal: the user's wish and the system's permission are kept
    // apart.
    await saveNudgeSetting({ choice: 'on' })
    setBusy(false)
    reportNudgePermission(answer)
  }

  return (
    <Notice
      icon="bell"
      title="Want a nudge when something is here?"
      clearRecord
      actions={
        <>
          <Button
            label="Yes, nudge me"
            variant="primary"
            size={size}
            block={false}
            loading={busy}
            onPress={() => void accept()}
          />
          <Button
            label="No thanks"
            variant="quiet"
            size={size}
            block={false}
            disabled={busy}
            onPress={() => void saveNudgeSetting({ choice: 'off' })}
          />
        </>
      }
    >
      <AppText variant="small" tone="muted">
        One notification a day at most.
      </AppText>
    </Notice>
  )
}

/** An answer that cannot be had counts as a no. */
export async function askForNudges(
  scheduler: Pick<NudgeScheduler, 'permission'>,
): Promise<NotificationAnswer> {
  try {
    // The `await` matters: without it a rejection would bypass this `catch` and reach the caller.
    return await scheduler.permission(true)
  } catch (error) {
    logFailure('[nudge] could not ask for notification permission', error, 'nudge.permission')
    return 'denied'
  }
}
