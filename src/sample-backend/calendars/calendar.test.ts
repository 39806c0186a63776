import { problem } from '../frame'
import { createState } from '../state/createState'
import { SAMPLE_CAST } from '../state/sampleCast'
import { refusalOf } from '../testing/refusalOf'
import { NOON, ZONE } from '../testing/sampleWorld'
import { createMockCalendar, type MockCalendarScenario } from './calendar'

const mockSession = new Map<string, string>()
jest.mock('./browserPage', () => ({
  pageOrigin: () => 'https://orvo.example',
  pageSession: () => ({
    getItem: (key: string) => mockSession.get(key) ?? null,
    setItem: (key: string, text: string) => void mockSession.set(key, text),
  }),
}))
beforeEach(() => mockSession.clear())

function createCalendar(scenario: MockCalendarScenario, withSamples = true, zone = ZONE) {
  const clock = { now: NOON }
  const changed = jest.fn()
  const { people, meetings } = createState(true, NOON, zone)
  const parts = { now: () => clock.now, zone: () => zone, people, meetings, changed, problem }
  return {
    clock,
    changed,
    people,
    meetings,
    calendar: createMockCalendar(parts, scenario, withSamples),
  }
}

const stateOf = (url: string) => new URL(url).searchParams.get('state')!

const signIn = (calendar: ReturnType<typeof createMockCalendar>) =>
  calendar.finish({ state: stateOf(calendar.start('google', 'ios').url), code: 'any' })

test.each<[MockCalendarScenario, boolean, string[]]>([
  ['ok', true, ['connected', 'connected']],
  ['ok', false, []],
  ['empty', true, []],
  ['unavailable', true, []],
  ['reconnect', true, ['connected', 'needs_reconnect']],
  ['reconnect', false, ['connected', 'needs_reconnect']],
  ['limit', true, Array(5).fill('connected')],
  ['limit', false, Array(5).fill('connected')],
  ['events_error', true, ['connected', 'connected']],
])('under "%s" (samples: %s) the accounts are %j', (scenario, withSamples, statuses) => {
  const { calendar } = createCalendar(scenario, withSamples)
  const { accounts, providers } = calendar.list()
  expect(accounts.map(({ status }) => status)).toEqual(statuses)
  expect(providers).toEqual({ google: scenario !== 'unavailable', microsoft: false })
})

test.each<
  [MockCalendarScenario, (calendar: ReturnType<typeof createMockCalendar>) => void, string]
>([
  ['unavailable', ({ start }) => start('google', 'ios'), 'calendar_not_configured'],
  ['ok', ({ start }) => start('microsoft', 'ios'), 'calendar_not_configured'],
  ['limit', ({ start }) => start('google', 'ios'), 'calendar_account_limit'],
  ['events_error', ({ upcoming }) => upcoming(), 'service_unavailable'],
  ['empty', ({ refresh }) => refresh(), 'not_found'],
])('under "%s" %s is refused with %s', (scenario, attempt, code) => {
  expect(refusalOf(() => attempt(createCalendar(scenario).calendar)).problem).toBe(code)
})

test('a sign-in connects an account once, also when the page was loaded anew meanwhile', () => {
  const before = createCalendar('empty')
  const { url } = before.calendar.start('google', 'web')
  expect(url).toMatch(
    /^https:\/\/orvo\.example\/oauth\/callback\?code=[\w-]+&state=w\.[a-z0-9]{40}$/,
  )

  const { calendar, changed } = createCalendar('empty')
  const state = stateOf(url)
  const { accountId } = calendar.finish({ state, code: 'any' })
  expect(calendar.list().accounts).toMatchObject([{ id: accountId, status: 'connected' }])
  expect(changed).toHaveBeenCalled()
  expect(refusalOf(() => calendar.finish({ state, code: 'any' })).problem).toBe(
    'calendar_state_invalid',
  )

  const denied = stateOf(calendar.start('google', 'ios').url)
  expect(refusalOf(() => calendar.finish({ state: denied, error: 'access_denied' })).problem).toBe(
    'calendar_access_denied',
  )
  expect(refusalOf(() => calendar.finish({ state: denied, code: 'any' })).problem).toBe(
    'calendar_state_invalid',
  )
})

test('a page whose storage holds something else starts without pending sign-ins', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  mockSession.set('orvo.mock.calendar.states', '{"not":"a list"}')
  const { calendar } = createCalendar('empty')
  expect(warn).toHaveBeenCalledWith(
    '[mock] could not read the pending calendar sign-ins: TypeError',
  )
  signIn(calendar)
  expect(calendar.list().accounts).toHaveLength(1)
  warn.mockRestore()
})

test('a lapsed account is connected again before another one is added', () => {
  const { calendar } = createCalendar('reconnect')
  const lapsed = calendar.list().accounts[1]!
  expect(calendar.upcoming().events.map(({ id }) => id)).not.toContain('evt_lunch')
  expect(signIn(calendar).accountId).toBe(lapsed.id)
  expect(calendar.upcoming().events.map(({ id }) => id)).toContain('evt_lunch')
  signIn(calendar)
  expect(calendar.list().accounts).toHaveLength(3)
  const ids = calendar.upcoming().events.map(({ id }) => id)
  expect(new Set(ids).size).toBe(ids.length)
  calendar.disconnect(lapsed.id)
  expect(calendar.list().accounts).toHaveLength(2)
})

test('upcoming events are those of synced calendars that have not ended, by start', () => {
  const { calendar, clock, people, meetings } = createCalendar('ok')
  const ids = () => calendar.upcoming().events.map(({ id }) => id)
  expect(ids()).toEqual([
    'evt_offsite',
    'evt_recorded',
    'evt_standup',
    'evt_demo',
    'evt_planning',
    'evt_lunch',
    'evt_dentist',
    'evt_review',
  ])
  expect(calendar.upcoming().events[1]).toMatchObject({
    meetingId: SAMPLE_CAST.fleetContact.meetingId,
    attendees: [{ person: { id: SAMPLE_CAST.fleetContact.id } }],
  })

  calendar.linkMeeting('evt_demo', 'mtg_lena')
  expect(calendar.upcoming().events[3]!.meetingId).toBe('mtg_lena')
  meetings.delete('mtg_lena')
  meetings.delete(SAMPLE_CAST.fleetContact.meetingId)
  people.delete(SAMPLE_CAST.fleetContact.id)
  people.get(SAMPLE_CAST.meetupProspect.id)!.displayName = 'Renamed'
  expect(calendar.upcoming().events).toMatchObject({
    1: { meetingId: null, attendees: [{ person: null }] },
    3: { meetingId: null, attendees: [{ person: { displayName: 'Renamed' } }] },
  })
  expect(calendar.eventById('evt_none')).toBeNull()

  clock.now += 21 * 60_000
  expect(ids()).not.toContain('evt_standup')
  const [work] = calendar.list().accounts
  calendar.setSync(work!.calendars[1]!.id, false)
  expect(ids()).toHaveLength(7)
  calendar.setSync(work!.calendars[0]!.id, false)
  expect(ids()).toEqual(['evt_lunch', 'evt_dentist'])
})

test('west of Greenwich too, today and tomorrow are those of the account', () => {
  // Noon in Kuala Lumpur is still the evening of the 17th in Los Angeles.
  const { calendar } = createCalendar('ok', true, 'America/Los_Angeles')
  expect(calendar.eventById('evt_offsite')).toMatchObject({
    startsAt: '2026-11-17T08:00:00.000Z',
    endsAt: '2026-11-18T08:00:00.000Z',
  })
  expect(calendar.eventById('evt_dentist')!.startsAt).toBe('2026-11-18T18:00:00.000Z')
})
