import type { ActivityPress, ActivityProps, HomeScreen } from '@/platform/homeScreen.types'

import { createNativeLiveActivity, LIVE_ACTIVITY_URL } from './nativeLiveActivity'

const mockReports: string[] = []
jest.mock('@/foundations/reporting/reporting', () => ({
  captureException: (_error: unknown, code: string) => mockReports.push(code),
}))

const START = Date.parse('2026-03-02T09:00:00Z')
const meeting = { kind: 'meeting', startedAt: '2026-03-02T09:00:00Z' } as const

/** The lock screen of an iPhone. */
function lockScreen() {
  const shown = new Map<string, { props: ActivityProps; staleAtMs: number }>()
  const screen = {
    shown,
    sent: 0,
    failing: null as Error | null,
    press: (_press: ActivityPress) => {},
  }
  const fail = () => {
    if (screen.failing) throw screen.failing
  }
  const system: HomeScreen = {
    reloadWidgets: () => {},
    replaceFile: () => {},
    activityIds: () => (fail(), [...shown.keys()]),
    startActivity(props, address, staleAtMs) {
      fail()
      expect(address).toBe(LIVE_ACTIVITY_URL)
      const id = `activity-${shown.size + screen.sent}`
      shown.set(id, { props, staleAtMs })
      return id
    },
    async updateActivity(id, props, staleAtMs) {
      fail()
      screen.sent += 1
      shown.set(id, { props, staleAtMs })
    },
    async endActivity(id) {
      fail()
      if (!shown.delete(id)) {
        throw Object.assign(new Error('gone'), { code: 'ERR_LIVE_ACTIVITY_NOT_FOUND' })
      }
    },
    addListener(_event, pressed) {
      screen.press = pressed
      return { remove: () => void (screen.press = () => {}) }
    },
  }
  return Object.assign(screen, { system })
}

let now: number
let screen: ReturnType<typeof lockScreen>
let warn: jest.SpyInstance
const activity = () => createNativeLiveActivity(screen.system, () => now)
const onlyShown = () => {
  expect(screen.shown.size).toBe(1)
  return [...screen.shown][0]!
}
const warnings = () => warn.mock.calls.flat().map(String)

beforeEach(() => {
  now = START
  screen = lockScreen()
  jest.restoreAllMocks()
  warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  mockReports.length = 0
})

test.each([
  ['a steady recording', [1, 2, 30, 59], 0],
  ['a minute without news', [30, 60, 61, 119, 120], 2],
])('%s is told of no more than need be', (_case, seconds, sent) => {
  const live = activity()
  live.start(meeting)
  for (const second of seconds) {
    now = START + second * 1000
    live.update({ elapsedMs: second * 1000, paused: false })
  }
  expect(screen.sent).toBe(sent)
  expect(onlyShown()[1]).toEqual({
    props: { title: 'Recording', timerStartMs: START, pausedAtMs: null },
    staleAtMs: START + sent * 60_000 + 240_000,
  })
})

test.each([
  ['two seconds behind', { elapsedMs: 8000, paused: false }, 0],
  ['more than that', { elapsedMs: 7999, paused: false }, 1],
  ['a pause', { elapsedMs: 10_000, paused: true }, 1],
  ['no length at all', { elapsedMs: NaN, paused: false }, 1],
])('ten seconds in, %s', (_case, state, sent) => {
  const live = activity()
  live.start(meeting)
  now = START + 10_000
  live.update(state)
  live.update(state)
  expect(screen.sent).toBe(sent)
  const { props } = onlyShown()[1]
  if (state.paused) expect(props).toMatchObject({ timerStartMs: START, pausedAtMs: now })
  if (Number.isNaN(state.elapsedMs)) expect(props.timerStartMs).toBe(now)
})

test.each([
  ['nonsense', START],
  ['2026-03-02T09:00:05Z', START],
  ['2026-03-02T08:59:50Z', START - 10_000],
])('a recording that began %s', (startedAt, timerStartMs) => {
  activity().start({ kind: 'debrief', startedAt })
  expect(onlyShown()[1].props).toEqual({ title: 'Debrief', timerStartMs, pausedAtMs: null })
})

test('one recording at a time is shown, and none that an earlier run left', () => {
  activity().start(meeting)
  const live = activity()
  live.start(meeting)
  now += 1
  live.start(meeting)
  onlyShown()
  live.endOrphans()
  onlyShown()
  live.end()
  expect(screen.shown.size).toBe(0)
  expect(live.isRunning()).toBe(false)

  activity().start(meeting)
  activity().endOrphans()
  expect(screen.shown.size).toBe(0)
  expect(warnings()).toEqual([])
})

test('Stop ends the recording that is shown, and no other', () => {
  const stopped: string[] = []
  screen.shown.set('old', { props: {} as ActivityProps, staleAtMs: 0 })
  const live = activity()
  const leave = live.onStopRequested(() => {
    throw new Error('broken')
  })
  const leaveToo = live.onStopRequested(() => stopped.push('stopped'))
  screen.press({ target: 'stop', source: 'old' })
  screen.press({ target: 'stop', source: 'older' })
  expect(screen.shown.size).toBe(0)
  expect(stopped).toEqual([])

  live.start(meeting)
  const [id] = onlyShown()
  screen.press({ target: 'else', source: id })
  screen.press({ target: 'stop', source: id })
  leave()
  screen.press({ target: 'stop', source: id })
  leaveToo()
  screen.press({ target: 'stop', source: id })
  expect(stopped).toEqual(['stopped', 'stopped'])
  expect(warnings()).toEqual([
    '[live-activity] Stop was pressed on a Live Activity that was not recording; it was ended',
    '[live-activity] Stop was pressed on a Live Activity that is no longer there',
    '[live-activity] a lock-screen Stop handler failed: Error: broken',
  ])
})

test('a phone that refuses is told of once, and the recording goes on', async () => {
  const live = activity()
  screen.failing = new Error('not allowed')
  live.start(meeting)
  live.start(meeting)
  live.update({ elapsedMs: 1000, paused: true })
  live.end()
  expect(live.isRunning()).toBe(false)
  expect(mockReports).toHaveLength(2)

  screen.failing = null
  live.start(meeting)
  screen.failing = new Error('not now')
  live.update({ elapsedMs: 0, paused: true })
  live.update({ elapsedMs: 0, paused: false })
  live.end()
  await Promise.resolve()
  expect(warnings().slice(2)).toEqual([
    '[live-activity] the Live Activity update was refused: Error: not now',
    '[live-activity] could not end the recording Live Activity: Error: not now',
  ])
})
