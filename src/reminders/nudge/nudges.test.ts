/*
 * Follows the daily nudge from its words and times through the plan to the notifications on a
 * phone kept in memory, and ends with the stored setting. Most expectations rest on one sample:
 * with `today()`, 18:30 and noon in New York, nudges fall on 5, 8 and 9 March. The phone and the
 * history start afresh before each phone test. What `syncNudges` remembers of earlier tests does
 * no harm, as an identifier that is not pending is set again anyway.
 */
import type { OpenPromiseItem, TodayPayload } from '@/foundations/api/meetingRecords'
import { phone, resetPhone } from '@/platform/testing/phoneInMemory'

import { type NudgeHistory, parseNudgeHistory, systemNudgeScheduler } from './nudgeScheduler'
import { createNudgeSetting, parseNudgeSetting } from './nudgeSetting'
import { nudgeText, promiseItem } from './nudgeText'
import { nudgeTimeLabel, stepNudgeTime } from './nudgeTimes'
import { planNudges } from './planNudges'
import { cancelAllNudges, syncNudges } from './syncNudges'

const NEW_YORK = 'America/New_York'
const PERSON = { id: 'p', displayName: 'Lena Fischer', company: null }

const promise = (dueDate: string | null, over: Partial<OpenPromiseItem> = {}) =>
  ({
    text: 'Send the deck.',
    direction: 'mine',
    dueDate,
    ownerName: null,
    person: PERSON,
    ...over,
  }) as OpenPromiseItem

/** Thursday 5 March 2026; the clocks of New York go forward on the 8th. */
const today = (over: Partial<TodayPayload> = {}): TodayPayload => ({
  date: '2026-03-05',
  met: [],
  nextSteps: [],
  promises: [promise('2026-03-05'), promise('2026-03-09')],
  noNextStep: [],
  quiet: [
    {
      person: { ...PERSON, displayName: 'Ada Byron', priority: true, email: null, phone: null },
      rhythmDays: 30,
      rhythmDueAt: '2026-03-01T00:00:00Z',
      lastContactAt: null,
      lastMeeting: null,
      openPromises: { mine: 0, theirs: 0 },
    },
  ],
  ...over,
})
/**
 * The offset is New York's winter time, right for 5 March but not from the 8th on. `at('12:00')`
 * is 17:00 UTC.
 */
const at = (time: string) => new Date(`2026-03-05T${time}:00-05:00`)

test('a week of nudges follows the clocks of the account, and skips days with nothing to say', () => {
  const plan = planNudges({ today: today(), time: '18:30', zone: NEW_YORK, now: at('12:00') })
  // 18:30 is 23:30 UTC in winter time and 22:30 from 8 March on. The 5th has three items, two
  // named and one counted. The 8th knows only of the promise due the day after, and the 9th is a
  // Monday, which adds Ada, who has priority. The other days of the week have nothing to say.
  expect(plan.map(({ at, body }) => [at.toISOString(), body])).toEqual([
    ['2026-03-05T23:30:00.000Z', 'Lena: send the deck due today · Lena: send the deck · 1 more'],
    ['2026-03-08T22:30:00.000Z', 'Lena: send the deck due tomorrow'],
    ['2026-03-09T22:30:00.000Z', 'Lena: send the deck due today · Ada: keep in touch'],
  ])
})

// The first row sits right on the limit: a nudge planned for this very instant counts as over.
test.each([
  ['once its time is over', { now: at('18:30') }],
  ['when it has rung', { rang: new Set(['2026-03-05']) }],
])('today gets no nudge %s', (_when, over) => {
  const plan = planNudges({
    today: today(),
    time: '18:30',
    zone: NEW_YORK,
    now: at('12:00'),
    ...over,
  })
  expect(plan.map(({ date }) => date)).toEqual(['2026-03-08', '2026-03-09'])
})

// Without a person, a promise of one's own drops the name and its colon. "Speaker 2" does not
// count as a name, so the line says "them". "API keys" keeps its capital because its second letter
// is one too.
test.each([
  [promise(null), 'Lena: send the deck'],
  [promise('2026-03-01', { person: null }), 'send the deck overdue'],
  [promise(null, { text: 'API keys' }), 'Lena: API keys'],
  [
    promise(null, { direction: 'theirs', person: null, ownerName: 'Ben Li' }),
    'send the deck from Ben',
  ],
  [
    promise('2026-03-01', { direction: 'theirs', person: null, ownerName: 'Speaker 2' }),
    'send the deck from them overdue',
  ],
])('a promise reads inside the line (%#)', (item, words) => {
  expect(promiseItem(item, '2026-03-05')).toBe(words)
  // Exactly two items leave nothing over, so no "0 more" is added.
  expect(nudgeText(['a', 'b'])).toBe('a · b')
})

test('times are told as people say them, and step through those offered', () => {
  expect(['07:00', '12:30', '00:15', 'noon'].map(nudgeTimeLabel)).toEqual([
    '7:00 am',
    '12:30 pm',
    '12:15 am',
    'noon',
  ])
  const steps = ['07:00', '22:00', '18:45', '06:10', '23:15']
  // 18:45 is not offered and steps to its neighbours on both sides. 06:10 and 23:15 lie outside
  // the range and can only step back into it.
  expect(steps.map((time) => [stepNudgeTime(time, -1), stepNudgeTime(time, 1)])).toEqual([
    [null, '07:30'],
    ['21:30', null],
    ['18:30', '19:00'],
    [null, '07:00'],
    ['22:00', null],
  ])
})

describe('on the phone', () => {
  let history: NudgeHistory = {}
  // The device's own scheduler runs against the phone in memory; just the history sits in a
  // variable, where tests can look at it.
  const scheduler = {
    ...systemNudgeScheduler,
    history: async () => history,
    saveHistory: async (next: NudgeHistory) => void (history = next),
  }
  const sync = (over: Partial<Parameters<typeof syncNudges>[0]> = {}) =>
    syncNudges(
      { enabled: true, today: today(), time: '18:30', zone: NEW_YORK, now: at('12:00'), ...over },
      scheduler,
    )
  const planned = () => [...phone.planned.keys()].sort()
  const REMINDER = 'orvo-reminder:r1@x#1'

  beforeEach(async () => {
    resetPhone()
    await cancelAllNudges()
    history = {}
    // A reminder waits beside the nudges, to show that a sync leaves identifiers without the nudge
    // prefix alone.
    phone.planned.set(REMINDER, {
      identifier: REMINDER,
      body: '',
      data: {},
      at: at('12:00'),
      channelId: '',
    })
    jest.spyOn(console, 'warn').mockImplementation(() => {})
  })

  test('the nudges are set once, follow a new time, and go when switched off', async () => {
    expect(await sync()).toMatchObject({ scheduled: 3, cancelled: 0 })
    expect(await sync()).toMatchObject({ scheduled: 0, cancelled: 0 })
    // A new time keeps the identifiers, so the three are set anew and none has to be cancelled.
    expect(await sync({ time: '19:00' })).toMatchObject({ scheduled: 3, cancelled: 0 })
    // At noon 11:00 is over: today's nudge leaves the plan and is cancelled, while the 8th and 9th
    // are set anew.
    expect(await sync({ time: '11:00' })).toMatchObject({ scheduled: 2, cancelled: 1 })
    expect(await sync({ enabled: false })).toMatchObject({ cancelled: 2 })
    expect(planned()).toEqual([REMINDER])
  })

  test('a day that has been nudged is not nudged again at a later time', async () => {
    await sync()
    // Takes the notification away as if it had rung. From here on only the history knows of it.
    phone.planned.delete('orvo-today:2026-03-05')
    await sync({ now: at('18:31'), time: '21:00' })
    expect(planned()).toEqual([
      'orvo-reminder:r1@x#1',
      'orvo-today:2026-03-08',
      'orvo-today:2026-03-09',
    ])
  })

  test('a nudge that rings late is waited for, unless nudges are switched off', async () => {
    await sync()
    // At 18:31 the 5th counts as rung and is out of the plan, yet its notification is still
    // pending and must stay.
    expect(await sync({ now: at('18:31') })).toMatchObject({ scheduled: 0, cancelled: 0 })
    expect(planned()).toContain('orvo-today:2026-03-05')
    expect(await sync({ now: at('18:32'), enabled: false })).toMatchObject({ cancelled: 3 })
  })

  test('yesterday’s Today changes nothing, and neither does a history that cannot be read', async () => {
    await sync()
    // It is 07:00 on the 6th in New York, while Today still speaks of the 5th.
    expect(await sync({ now: new Date('2026-03-06T12:00:00Z') })).toMatchObject({ stale: true })
    const unreadable = { ...scheduler, history: () => Promise.reject(new Error('locked')) }
    // Other promises and another time would change the plan, so the four left below, three nudges
    // and the reminder, show that nothing was touched.
    const input = { enabled: true, today: today({ promises: [] }), time: '20:00', zone: NEW_YORK }
    expect(await syncNudges({ ...input, now: at('12:00') }, unreadable)).toMatchObject({
      historyUnavailable: true,
    })
    expect(planned()).toHaveLength(4)
  })

  test('a nudge that could not be set is tried again', async () => {
    phone.failing.add('planNotification')
    await expect(sync()).rejects.toThrow('Daily nudges partly synced (3 failed)')
    // The history is written before the nudges are set, so it is empty here only because the
    // failed days were taken out again.
    expect(history).toEqual({})
    phone.failing.clear()
    expect(await sync()).toMatchObject({ scheduled: 3 })
  })

  test('a damaged history starts over', () => {
    expect(parseNudgeHistory('{"2026')).toEqual({})
    expect(parseNudgeHistory('{"2026-03-05":"x","2026-03-06":4}')).toEqual({ '2026-03-05': 'x' })
  })
})

test('a choice made while the stored one is being read stands, and is what is kept', async () => {
  const stored = new Map([['orvo.dailyNudge', '{"choice":"off","time":"08:10"}']])
  const setting = createNudgeSetting({
    get: async (key) => stored.get(key) ?? null,
    set: async (key, value) => void stored.set(key, value),
    remove: async (key) => void stored.delete(key),
  })
  const loading = setting.load()
  // Saved before the read can finish, so the stored `off` must not come back over it.
  void setting.save({ choice: 'on' })
  await Promise.all([loading, setting.save({ time: '19:00' })])
  expect(setting.store.get()).toMatchObject({ choice: 'on', time: '19:00', loaded: true })
  expect(stored.get('orvo.dailyNudge')).toBe('{"choice":"on","time":"19:00"}')
  expect(parseNudgeSetting('{"choice":"maybe","time":"25:00"}')).toEqual({
    choice: null,
    time: '18:30',
  })
})
