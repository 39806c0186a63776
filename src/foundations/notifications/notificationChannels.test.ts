import { notifications } from '@/platform/notices/notifications'

import { ensureNotificationChannels } from './notificationChannels'

jest.mock('@/platform/notices/notifications', () => ({ notifications: { setChannel: jest.fn() } }))

test('the channels are made once, and again only after a failure', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const setChannel = jest.mocked(notifications.setChannel)
  setChannel.mockRejectedValueOnce(new Error('busy'))
  await ensureNotificationChannels()
  setChannel.mockClear()

  await Promise.all([ensureNotificationChannels(), ensureNotificationChannels()])
  await ensureNotificationChannels()
  expect(setChannel.mock.calls.map(([channel]) => [channel.id, channel.importance])).toEqual([
    ['orvo-reminders', 'high'],
    ['orvo-daily-nudge', 'default'],
    ['orvo-recording-alerts', 'high'],
  ])
})
