/*
 * Runs the reminder sync against a phone kept in memory and looks at which notifications are left
 * planned on it. The first tests call the sync directly with a paged list and a fixed clock, then
 * come the setting of a new reminder and the clean-up at the start of the app. The last group
 * mounts the real hook over a sample backend, with the real clock, and plays through signing out
 * at awkward moments. The phone, the suspension and the reported health are shared by the module,
 * so they are reset before each test.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native'
import { Linking } from 'react-native'

import type { Reminder } from '@/foundations/api/meetingRecords'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { notifications, phone, resetPhone } from '@/platform/testing/phoneInMemory'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { notificationIdFor } from './planReminderSync'
import { reportReminderHealth } from './reminderHealth'
import { ReminderHealthBanner } from './ReminderHealthBanner'
import { systemReminderScheduler } from './reminderScheduler'
import { resumeReminderSync, suspendReminderSync, syncReminderNotifications } from './reminderSync'
import { scheduleNewReminder } from './scheduleNewReminder'
import { useForgetSignedOutAccount } from './useForgetSignedOutAccount'
import { useReminderSync } from './useReminderSync'

const NOW = new Date('2026-03-01T08:00:00Z')
/**
 * Neither starts with the reminder prefix, so no sync and no clean-up may remove them.
 */
const FOREIGN = ['orvo-today:2026-03-02', 'notice-1']

const reminder = (id: string, over: Partial<Reminder> = {}): Reminder => ({
  id,
  personId: null,
  meetingId: null,
  text: 'abc',
  dueAt: '2026-03-02T09:00:00.000Z',
  status: 'scheduled',
  source: 'manual',
  completedAt: null,
  createdAt: '2026-01-01T00:00:00.000Z',
  updatedAt: '2026-01-01T00:00:00.000Z',
  ...over,
})
const minutesAhead = (minutes: number) => new Date(+NOW + minutes * 60_000).toISOString()

/**
 * Writes straight to the phone, past the scheduler. The sync therefore finds the notification
 * listed but does not know it as set in this run, just as after a restart of the app.
 */
const plan = (identifier: string) =>
  phone.planned.set(identifier, { identifier, body: '', data: {}, at: NOW, channelId: '' })
/**
 * A Map keeps the order of insertion, so this also shows in which order reminders were set.
 */
const planned = () => [...phone.planned.keys()]

/** The list in pages of two, whatever is asked for. */
const account = (reminders: Reminder[]) => ({
  // The cursor is the index of the next item. With sixty reminders the sync has to follow it
  // through thirty pages.
  async listReminders({ cursor = '0' }: { cursor?: string } = {}) {
    const from = Number(cursor)
    const next = from + 2
    return {
      items: reminders.slice(from, next),
      nextCursor: next < reminders.length ? String(next) : null,
    }
  },
})
const sync = (reminders: Reminder[], isStopped?: () => boolean) =>
  syncReminderNotifications(account(reminders), systemReminderScheduler, NOW, null, isStopped)

// The set of identifiers set in this run is not reset and outlives a test. That does no harm on an
// emptied phone, because a reminder counts as set only if the phone lists it too.
beforeEach(() => {
  resetPhone()
  resumeReminderSync()
  reportReminderHealth({ state: 'unknown' })
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

test('of sixty reminders the 56 earliest are set, and nothing else is touched', async () => {
  FOREIGN.forEach(plan)
  // Runs from r60, due in 60 minutes, down to r1, due in one. Taking the first 56 without sorting
  // would leave out r4 to r1, the most urgent ones.
  const latestFirst = Array.from({ length: 60 }, (_, index) =>
    reminder(`r${60 - index}`, { dueAt: minutesAhead(60 - index) }),
  )
  const outcome = await sync(latestFirst)
  expect(outcome).toMatchObject({ scheduled: 56, due: 60, overflow: 4, permission: 'granted' })
  // The two foreign ones were planned first, so whatever follows them was set by the sync.
  const set = planned().slice(FOREIGN.length)
  expect(planned().slice(0, FOREIGN.length)).toEqual(FOREIGN)
  expect(set.map((id) => id.split('@')[0])).toEqual(
    Array.from({ length: 56 }, (_, index) => `orvo-reminder:r${index + 1}`),
  )

  reportReminderHealth({ state: 'ok', outcome })
  render(<ReminderHealthBanner />)
  expect(
    screen.getByText(
      'iOS rings at most 56 upcoming reminders; 4 later ones are set when earlier ones pass.',
    ),
  ).toBeTruthy()
  expect(screen.queryByText('Open Settings')).toBeNull()
})

test('a changed reminder rings as it is now; one that is done, past or unreadable does not', async () => {
  const before = ['moved', 'reworded', 'done', 'past', 'same'].map((id) => reminder(id))
  await sync(before)
  const [moved, reworded, done, past, same] = before as [
    Reminder,
    Reminder,
    Reminder,
    Reminder,
    Reminder,
  ]
  // Moved and reworded get new identifiers and are set anew. Their old notifications go, as do
  // those of done and past, which makes four cancelled. Still to come are moved, reworded and
  // same; the last was set by the first sync and is left alone.
  const after = [
    { ...moved, dueAt: minutesAhead(5) },
    { ...reworded, text: 'é' },
    { ...done, status: 'done' as const },
    { ...past, dueAt: minutesAhead(-1) },
    same,
    reminder('odd', { dueAt: 'soon' }),
  ]
  expect(await sync(after)).toMatchObject({ scheduled: 2, cancelled: 4, due: 3, unreadable: 1 })
  // The hashes are written out on purpose: a change to how they are made would give all reminders
  // new identifiers. "é" is a single UTF-16 unit and so takes one round of the hash.
  expect(planned().sort()).toEqual(
    [
      notificationIdFor(after[0]!),
      'orvo-reminder:reworded@2026-03-02T09:00:00.000Z#6c0b6c44',
      'orvo-reminder:same@2026-03-02T09:00:00.000Z#1a47e90b',
    ].sort(),
  )
})

// The identifier of "lost" must not have been set by an earlier test of this file, or the sync
// would take its alarm for intact.
test('a reminder that rings late is waited for; one whose alarm a forced stop took is set again', async () => {
  const [late, lost] = [reminder('late', { dueAt: minutesAhead(-2) }), reminder('lost')]
  // Six seconds ahead, inside the last minute in which a listed notification is not set anew.
  const aboutToRing = reminder('about to ring', { dueAt: minutesAhead(0.1) })
  ;[late, aboutToRing, lost].map(notificationIdFor).forEach(plan)
  // Of the three only "lost" is set: "late" is merely kept and "about to ring" is too close. The
  // second sync finds "lost" set in this run and has nothing to do.
  expect(await sync([late, aboutToRing, lost])).toMatchObject({ scheduled: 1, cancelled: 0 })
  expect(await sync([late, aboutToRing, lost])).toMatchObject({ scheduled: 0, cancelled: 0 })
  // The helper had planned it with an empty body, so this text proves that the sync replaced it.
  expect(phone.planned.get(notificationIdFor(lost))?.body).toBe('abc')
  // Once done, "late" is no longer waited for, and its notification goes.
  expect(await sync([{ ...late, status: 'done' }, aboutToRing, lost])).toMatchObject({
    cancelled: 1,
  })
})

test('without permission nothing is set, outdated ones still go, and the banner asks or leads to Settings', async () => {
  await sync([reminder('old')])
  phone.notifications = { granted: false, canAskAgain: true }
  const outcome = await sync([reminder('new')])
  // Cancelling does not depend on the permission, so "old" goes although "new" cannot be set.
  expect(outcome).toMatchObject({ permission: 'denied', scheduled: 0, cancelled: 1, due: 1 })
  expect(planned()).toEqual([])

  reportReminderHealth({ state: 'ok', outcome })
  render(<ReminderHealthBanner />)
  expect(screen.getByText('1 reminder will not ring: notifications are off for Orvo.')).toBeTruthy()

  const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue()
  // The press starts asynchronous work, which act has to wait for before anything is checked.
  const press = () => act(async () => fireEvent.press(screen.getByText('Open Settings')))
  await press()
  // While the system may still ask, the button leads to its question, which the phone here answers
  // with yes. Settings open once asking is no longer possible.
  expect(phone.notifications.granted).toBe(true)
  expect(openSettings).not.toHaveBeenCalled()
  phone.notifications = { granted: false, canAskAgain: false }
  await press()
  expect(openSettings).toHaveBeenCalled()
})

test('one failure keeps no other reminder from being set', async () => {
  const scheduler = {
    ...systemReminderScheduler,
    // "b" stands between the others and all three are due at the same time, so "c" is planned only
    // if the loop goes on after the failure.
    schedule: (identifier: string, { id }: { id: string }) =>
      id === 'b'
        ? Promise.reject(new Error('busy'))
        : Promise.resolve(plan(identifier)).then(() => {}),
  }
  const reminders = ['a', 'b', 'c'].map((id) => reminder(id))
  await expect(syncReminderNotifications(account(reminders), scheduler, NOW, null)).rejects.toThrow(
    'Reminder notifications partly synced (1 failed): Error: busy',
  )
  expect(planned()).toHaveLength(2)
})

test('a new reminder is set at once, unless its time is over or notifications are off', async () => {
  // The undefined picks the default scheduler, so that the fixed clock can follow as the third
  // argument.
  const now = [undefined, NOW] as const
  expect(await scheduleNewReminder(reminder('a', { dueAt: minutesAhead(-1) }), ...now)).toBe('past')
  // The system may still ask here, and the phone grants it, so "b" is set; for "c" asking is ruled
  // out.
  phone.notifications = { granted: false, canAskAgain: true }
  expect(await scheduleNewReminder(reminder('b'), ...now)).toBe('scheduled')
  phone.notifications = { granted: false, canAskAgain: false }
  expect(await scheduleNewReminder(reminder('c'), ...now)).toBe('denied')
  expect(planned()).toEqual([notificationIdFor(reminder('b'))])
})

// Being signed out means nothing until the session has loaded: clearing earlier would take the
// reminders of someone who is still signed in.
test.each([
  ['known to have ended', { isLoaded: true }, []],
  ['still loading', { isLoaded: false }, ['orvo-reminder:r1@x#1', FOREIGN[0]]],
])('while Orvo starts, reminders of a session that is %s', async (_what, { isLoaded }, left) => {
  ;['orvo-reminder:r1@x#1', FOREIGN[0]!].forEach(plan)
  const { convex, api } = sampleBackend()
  const viewer = new ViewerReadiness('ready')
  renderHook(useForgetSignedOutAccount, {
    wrapper: signedIn(convex, { api, viewer }, { isLoaded, isSignedIn: false }),
  })
  await act(settled)
  expect(planned()).toEqual(left)
})

describe('while signed in', () => {
  async function signIn() {
    const sample = sampleBackend({ now: Date.now })
    const area = renderHook(useReminderSync, {
      wrapper: signedIn(sample.convex, {
        api: sample.api,
        viewer: new ViewerReadiness('ready'),
      }),
    })
    await act(settled)
    // Saves through the backend alone, without scheduleNewReminder, so a notification for it can
    // only come from the mounted sync.
    const add = (text: string) =>
      act(async () => {
        await sample.api.createReminder({
          text,
          dueAt: new Date(Date.now() + 3_600_000).toISOString(),
        })
        await settled()
      })
    return { ...area, add }
  }
  const texts = () => [...phone.planned.values()].map(({ body }) => body)

  test('signing out in the middle of setting reminders leaves none behind', async () => {
    const { add, unmount } = await signIn()
    await add('Call Ada')
    expect(texts()).toContain('Call Ada')
    plan(FOREIGN[0]!)

    // Taken before the spy replaces it, so that the held call can still reach the phone in the
    // end.
    const setNow = notifications.plan
    let goOn = () => {}
    jest.spyOn(notifications, 'plan').mockImplementation(async (notification) => {
      // Holds the call open until goOn, as a slow system would, so that the account can leave in
      // between.
      await new Promise<void>((resolve) => (goOn = resolve))
      await setNow(notification)
    })
    await add('Call Ben')
    unmount()
    await act(settled)
    // The notification lands on the phone after the sign-out and has to be removed even so.
    goOn()
    await act(settled)
    expect(planned()).toEqual([FOREIGN[0]])
    // Otherwise later tests would hang in the held call. The silenced console.warn is restored as
    // well, and silenced again before the next test.
    jest.restoreAllMocks()
  })

  test('a reminder that is saved only after its account has left does not ring', async () => {
    const { unmount } = await signIn()
    unmount()
    await act(settled)
    // It starts after the account has left. The notification is set first and cancelled again
    // before the promise resolves.
    await scheduleNewReminder(
      reminder('r1', { dueAt: new Date(Date.now() + 60_000).toISOString() }),
    )
    expect(planned()).toEqual([])
  })

  test('signing out sets nothing more; when it fails, what was left out is set', async () => {
    const { add } = await signIn()
    // Called while the hook stays mounted: the new reminder reaches the sync, but the loop that
    // sets notifications does not start on it.
    suspendReminderSync()
    await add('Call Ada')
    expect(texts()).not.toContain('Call Ada')
    await act(async () => {
      // Nothing is added here, so the resuming itself must bring about the sync that sets what was
      // left out.
      resumeReminderSync()
      await settled()
    })
    expect(texts()).toContain('Call Ada')
  })
})
