import { Platform } from 'react-native'

import { channelFor } from '@/foundations/notifications/notificationChannels'
import { logFailure } from '@/foundations/reporting/logFailure'
import { notifications } from '@/platform/notices/notifications'

import { createQueue } from '../store/createQueue'
import {
  LIMIT_NOTICE_BEFORE_MS,
  limitNearNotification,
  type LimitNotice,
  MEETING_MAX_MS,
} from './lengthLimit'

// Always the same names, so that what an app left behind that was killed in the middle can be taken back.
const IDENTIFIERS: Record<LimitNotice, string> = {
  ten_minutes: 'orvo.recording.limit.ten_minutes',
  one_minute: 'orvo.recording.limit.one_minute',
}
const NOTICES = ['ten_minutes', 'one_minute'] as const

const inTurn = createQueue('orvo-limit-notices')

let arePlanned = false
/** The system rings then, and nobody else has to. */
export const areLimitNoticesPlanned = (): boolean => arePlanned

/** Android may hold up the app's own steps while another app is in front, so there the system rings. */
const onAndroid = (step: () => Promise<void>) => {
  if (Platform.OS !== 'android') return
  inTurn(step).catch((error: unknown) =>
    logFailure('[recording] could not plan the limit notices', error, 'recording.notify', {
      tags: { op: 'limit_ahead' },
    }),
  )
}

/** For a meeting that goes on while the app is away. */
export function planLimitNotices(recordedMs: number): void {
  arePlanned = Platform.OS === 'android'
  onAndroid(async () => {
    const limitAt = Date.now() + MEETING_MAX_MS - recordedMs
    for (const notice of NOTICES) {
      const at = new Date(limitAt - LIMIT_NOTICE_BEFORE_MS[notice])
      if (at.getTime() <= Date.now()) continue
      await notifications.plan({
        identifier: IDENTIFIERS[notice],
        ...limitNearNotification(notice),
        data: {},
        at,
        ...channelFor('recording'),
      })
    }
  })
}

/** Also takes away those that have rung. */
export function withdrawLimitNotices(): void {
  arePlanned = false
  onAndroid(async () => {
    for (const notice of NOTICES) {
      await notifications.cancel(IDENTIFIERS[notice])
      await notifications.dismiss(IDENTIFIERS[notice])
    }
  })
}
