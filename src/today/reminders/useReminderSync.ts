import { useEffect, useEffectEvent, useRef } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import { api } from '@/foundations/api/functionReferences'
import { createSingleRun, type SingleRun } from '@/foundations/background/singleRun'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { logFailure } from '@/foundations/reporting/logFailure'
import { deviceName } from '@/foundations/words/deviceWords'
import { showAlert } from '@/platform/notices/alerts'
import { notifications } from '@/platform/notices/notifications'
import { onForeground } from '@/platform/onForeground'

import { reportReminderHealth } from './reminderHealth'
import { systemReminderScheduler } from './reminderScheduler'
import {
  onReminderSyncResumed,
  REMINDER_PAGE_SIZE,
  remindersOfLeavingAccount,
  resumeReminderSync,
  suspendReminderSync,
  syncReminderNotifications,
} from './reminderSync'

/** Keeps the device's reminder notifications those of the signed-in account, and takes them along as it leaves. */
export function useReminderSync(): void {
  const orvo = useApi()
  const { status, data, error } = useOrvoQuery(
    api.followup.reminders.list,
    // A browser has nothing to keep in step.
    notifications.areSupported ? { status: 'scheduled', limit: REMINDER_PAGE_SIZE } : 'skip',
  )
  const page = status === 'success' ? data : null
  const sync = useRef<SingleRun | null>(null)

  const runOnce = useEffectEvent(async (isStopped: () => boolean) => {
    try {
      const now = new Date()
      const outcome = await syncReminderNotifications(
        orvo,
        systemReminderScheduler,
        now,
        page,
        isStopped,
      )
      if (!isStopped()) reportReminderHealth({ state: 'ok', outcome })
    } catch (failure) {
      if (isStopped()) return
      logFailure('[reminders] sync failed', failure, 'reminders.sync')
      reportReminderHealth({ state: 'failed', error: failure })
    }
  })

  useEffect(() => {
    if (!notifications.areSupported) return
    const single = createSingleRun((isStopped) => runOnce(isStopped))
    const run = () => void single.run()
    sync.current = single
    resumeReminderSync()
    reportReminderHealth({ state: 'unknown' })
    const stopListening = [onForeground(run), onReminderSyncResumed(run)]
    return () => {
      for (const stop of stopListening) stop()
      sync.current = null
      suspendReminderSync()
      reportReminderHealth({ state: 'unknown' })
      void leave(single.stop())
    }
  }, [])

  useEffect(() => {
    if (page) void sync.current?.run()
  }, [orvo, page])

  useEffect(() => {
    if (error) reportReminderHealth({ state: 'failed', error })
  }, [error])
}

async function leave(running: Promise<void>): Promise<void> {
  try {
    await remindersOfLeavingAccount.leave(running)
  } catch (error) {
    logFailure(
      '[reminders] could not remove the reminder notifications of the account that signed out',
      error,
      'reminders.cancel',
    )
    showAlert({
      title: 'Signed out',
      message: `Some reminder notifications from this account could not be removed from this ${deviceName()}.`,
    })
  }
}
