import { usePathname, useRouter, useSegments } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

import { heldPage } from '@/foundations/heldPage'
import { ensureNotificationChannels } from '@/foundations/notifications/notificationChannels'
import { logFailure } from '@/foundations/reporting/logFailure'
import { notifications } from '@/platform/notices/notifications'
import { isRecordingPath } from '@/ui/navigation/recordingPaths'
import { closeWhatPageOpened } from '@/ui/stores/resetOpenStores'

import { isNudgeNotification } from './nudge/planNudges'
import { isReminderNotification } from './planReminderSync'

export const TODAY_ROUTE = '/(app)/(tabs)/(today)'

/** Reminders and nudges; the recorder's notices are for when Orvo is not on screen. */
export const showsInForeground = (identifier: string): boolean =>
  isReminderNotification(identifier) || isNudgeNotification(identifier)

export const opensToday = showsInForeground
export const shouldOpenToday = (path: string): boolean => !heldPage() && !isRecordingPath(path)

/** Lets reminders ring while Orvo is open, too. Once for the whole run. */
export function installReminderForegroundHandler(): void {
  void ensureNotificationChannels()
  notifications.presentWhileOpen(showsInForeground, (identifier, error) =>
    logFailure(
      `[notifications] could not present notification ${identifier}`,
      error,
      'reminders.present',
    ),
  )
}

/** A tap on a reminder or nudge leads to Today, also when it opened the app. */
export function useNotificationTaps(): void {
  const router = useRouter()
  const path = usePathname()
  const [, area, tab] = useSegments() as string[]
  const isInTabs = area === '(tabs)'

  const follow = useEffectEvent((identifier: string | null) => {
    if (!identifier || !opensToday(identifier)) return
    try {
      if (shouldOpenToday(path)) {
        closeWhatPageOpened()
        // Dismissing closes what lies above the tabs or else above Today, and leads out of no other tab.
        if (!isInTabs) router.dismissTo(TODAY_ROUTE)
        else if (tab !== '(today)') router.navigate(TODAY_ROUTE)
        router.dismissTo(TODAY_ROUTE)
      }
    } catch (error) {
      logFailure('[notifications] could not open Today', error, 'notifications.open_today')
    }
    notifications.clearOpenedBy()
  })

  useEffect(() => {
    try {
      follow(notifications.openedBy())
    } catch (error) {
      logFailure(
        '[notifications] could not read the notification that opened Orvo',
        error,
        'notifications.launch_response',
      )
    }
    return notifications.onTap((identifier) => follow(identifier))
  }, [])
}
