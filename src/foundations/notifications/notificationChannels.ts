import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'
import { notifications } from '@/platform/notices/notifications'

export type NotificationChannelKey = 'reminders' | 'nudge' | 'recording'

export const NOTIFICATION_CHANNELS: Record<NotificationChannelKey, string> = {
  reminders: 'orvo-reminders',
  nudge: 'orvo-daily-nudge',
  recording: 'orvo-recording-alerts',
}

/** The system's settings list the channels in these words. */
export const NOTIFICATION_CHANNEL_WORDING: Record<
  NotificationChannelKey,
  { name: string; description: string }
> = {
  reminders: { name: 'Reminders', description: 'The follow-up reminders you set on a recap.' },
  nudge: { name: 'Daily nudge', description: 'One note a day about what is due.' },
  recording: {
    name: 'Recording alerts',
    description: 'When a recording needs you while your phone is away.',
  },
}

const KEYS = ['reminders', 'nudge', 'recording'] as const

let creation: Promise<void> | undefined

/** Makes sure that the channels exist. Never rejects; what failed is tried again by the next call. */
export const ensureNotificationChannels = (): Promise<void> =>
  (creation ??= createChannels().catch((error: unknown) => {
    creation = undefined
    console.warn(
      `[notifications] could not create the notification channels; they will arrive as Miscellaneous: ${describeError(error)}`,
    )
    captureException(error, 'notifications.channels')
  }))

async function createChannels(): Promise<void> {
  for (const key of KEYS) {
    await notifications.setChannel({
      id: NOTIFICATION_CHANNELS[key],
      ...NOTIFICATION_CHANNEL_WORDING[key],
      importance: key === 'nudge' ? 'default' : 'high',
    })
  }
}

/** What a notification of a later moment adds to its date. */
export const channelFor = (key: NotificationChannelKey) => ({
  channelId: NOTIFICATION_CHANNELS[key],
})

/** Shows a notification at once, on its channel. */
export const immediateTrigger = channelFor
