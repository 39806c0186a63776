import { notifications } from '@/platform/notices/notifications'
import { phone, resetPhone, shownNotices } from '@/platform/testing/phoneInMemory'

import { createSystemNotifier } from './notifier'

let warned: jest.SpyInstance
beforeEach(() => {
  jest.useFakeTimers()
  warned = jest.spyOn(console, 'warn').mockImplementation(() => {})
  resetPhone()
})
afterEach(() => {
  jest.restoreAllMocks()
  jest.useRealTimers()
})

async function allowedNotifier() {
  const notifier = createSystemNotifier()
  await notifier.prepare()
  return notifier
}
const log = () => warned.mock.calls.flat().join('\n')

test('says nothing without the permission, and asks for it only where the phone would', async () => {
  phone.notifications = { granted: false, canAskAgain: true }
  phone.answer = false
  const notifier = createSystemNotifier()
  await notifier.meetingOver()
  expect(await notifier.prepare()).toBe(false)
  await notifier.meetingOver()
  expect(shownNotices()).toEqual([])
  phone.answer = true
  expect(await notifier.prepare()).toBe(false)
})

test('each notice takes the place of those that it makes out of date', async () => {
  const notifier = await allowedNotifier()
  await notifier.meetingOver()
  await notifier.recordingPaused()
  await notifier.limitNear('ten_minutes')
  expect(shownNotices()).toEqual(['Recording paused', '10 minutes of recording left'])
  await notifier.limitNear('one_minute')
  expect(shownNotices()).toEqual(['Recording paused', '1 minute of recording left'])
  await notifier.stoppedAtLimit()
  expect(shownNotices()).toEqual(['Recording paused', 'Recording stopped at the limit'])
  await notifier.clear()
  expect(shownNotices()).toEqual([])
})

test('what is cleared never shows up, even if it was already on its way', async () => {
  const notifier = await allowedNotifier()
  for (let steps = 0; steps < 8; steps += 1) {
    void notifier.meetingOver()
    void notifier.limitNear('one_minute')
    for (let step = 0; step < steps; step += 1) await Promise.resolve()
    await notifier.clear()
    expect(shownNotices()).toEqual([])
  }
})

test('a phone that hangs holds nothing up, and what it posts late is taken away', async () => {
  const notifier = await allowedNotifier()
  const { show, dismiss } = notifications
  jest.spyOn(notifications, 'show').mockImplementationOnce(async (...notice) => {
    await new Promise((resolve) => setTimeout(resolve, 6000))
    return show(...notice)
  })
  void notifier.meetingOver()
  void notifier.limitNear('ten_minutes')
  await jest.advanceTimersByTimeAsync(5000)
  expect(shownNotices()).toEqual(['10 minutes of recording left'])
  expect(log()).toContain('posting the "meeting over" notification took longer than 5000 ms')
  await jest.advanceTimersByTimeAsync(1000)
  expect(shownNotices()).toEqual(['10 minutes of recording left'])

  jest.spyOn(notifications, 'dismiss').mockImplementationOnce(async (identifier) => {
    await new Promise((resolve) => setTimeout(resolve, 4000))
    return dismiss(identifier)
  })
  void notifier.limitNear('one_minute')
  await jest.advanceTimersByTimeAsync(3000)
  expect(shownNotices()).toContain('1 minute of recording left')
})

test('a refusal is logged, and the next notice still comes', async () => {
  const notifier = await allowedNotifier()
  jest.spyOn(notifications, 'show').mockRejectedValueOnce(new Error('no room'))
  await notifier.meetingOver()
  expect(log()).toMatch(/could not post the "meeting over" notification: .*no room/)
  await notifier.recordingPaused()
  expect(shownNotices()).toEqual(['Recording paused'])
})
