import { useEffect } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import { api } from '@/foundations/api/functionReferences'
import { useBackgroundRun } from '@/foundations/background/useBackgroundRun'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { logFailure } from '@/foundations/reporting/logFailure'
import { deviceName } from '@/foundations/words/deviceWords'
import { showAlert } from '@/platform/notices/alerts'
import { notifications } from '@/platform/notices/notifications'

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

/**
 * Keeps the device's reminder notifications those of the signed-in account, and takes them along as it
 * leaves. In a browser nothing rings, so there is nothing to keep in step and nothing to warn of.
 */
export const useReminderSync: () => void = notifications.areSupported ? useSync : () => {}

function useSync(): void {
  const orvo = useApi()
  const { status, data, error } = useOrvoQuery(api.followup.reminders.list, {
    status: 'scheduled',
    limit: REMINDER_PAGE_SIZE,
  })
  const page = status === 'success' ? data : null

  async function sync(isStopped: () => boolean) {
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
  }

  useEffect(() => {
    resumeReminderSync()
    reportReminderHealth({ state: 'unknown' })
  }, [])
  const run = useBackgroundRun(sync, page, (ended) => void leave(ended))
  useEffect(() => onReminderSyncResumed(run), [run])

  useEffect(() => {
    if (error) reportReminderHealth({ state: 'failed', error })
  }, [error])
}

async function leave(running: Promise<void>): Promise<void> {
  suspendReminderSync()
  reportReminderHealth({ state: 'unknown' })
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
