import {
  isMetRecently,
  needsNextStep,
  orderGoneQuiet,
  promisesForToday,
  promiseTiming,
  todayMeetingHorizon,
  todayWindow,
  type TimedPromise,
} from './todayTiming'

const ZONE = 'America/New_York'
// The day after clocks went forward, so that days before it are not all 24 hours long.
const TODAY = '2025-03-10'
const at = (date: string) => new Date(`${date}T16:00:00Z`)

const promise = (changes: Partial<TimedPromise>): TimedPromise => ({
  id: 'a',
  direction: 'mine',
  status: 'open',
  dueDate: null,
  meetingAt: at(TODAY),
  createdAt: at('2025-01-01'),
  ...changes,
})

test.each([
  ['due 31 days ago', { dueDate: '2025-02-07' }, null],
  ['due 30 days ago', { dueDate: '2025-02-08' }, 'overdue'],
  ['due today', { dueDate: TODAY }, 'today'],
  ['due in 7 days', { dueDate: '2025-03-17' }, 'soon'],
  ['due in 8 days', { dueDate: '2025-03-18' }, null],
  ['undated, 13 days after the meeting', { meetingAt: at('2025-02-25') }, 'undated'],
  ['undated, 14 days after the meeting', { meetingAt: at('2025-02-24') }, null],
  ['undated, from a meeting still to come', { meetingAt: at('2025-03-11') }, null],
  ['done', { dueDate: TODAY, status: 'done' as const }, null],
])('a promise %s is %s', (_case, changes, timing) => {
  expect(promiseTiming(promise(changes), TODAY, ZONE)).toBe(timing)
})

test('the most pressing promises come first', () => {
  const inOrder = [
    promise({ id: 'overdue', dueDate: '2025-03-01' }),
    promise({ id: 'overdue, younger', dueDate: '2025-03-01', createdAt: at('2025-01-02') }),
    promise({ id: 'overdue, theirs', dueDate: '2025-03-01', direction: 'theirs' }),
    promise({ id: 'less overdue', dueDate: '2025-03-02' }),
    promise({ id: 'today', dueDate: TODAY }),
    promise({ id: 'soon', dueDate: '2025-03-12' }),
    promise({ id: 'undated', createdAt: at('2025-02-01') }),
    promise({ id: 'undated, older meeting', meetingAt: at('2025-03-08') }),
  ]
  expect(promisesForToday(inOrder.toReversed(), TODAY, ZONE)).toEqual(inOrder)
})

const met = {
  kind: 'networking',
  status: 'transcribing',
  meetingAt: at('2025-03-09'),
  personCount: 1,
  followup: null,
}
test.each([
  ['of yesterday', {}, true],
  // Half an hour before midnight by the clocks of the zone.
  ['late on the day before yesterday', { meetingAt: new Date('2025-03-09T04:30:00Z') }, false],
  ['among colleagues', { kind: 'internal' }, false],
  ['with nobody', { personCount: 0 }, false],
  ['that failed', { status: 'failed' }, false],
  ['with a follow-up to send', { followup: { sent: false, skippedAt: null } }, true],
  ['with a follow-up sent', { followup: { sent: true, skippedAt: null } }, false],
  ['with a follow-up skipped', { followup: { sent: false, skippedAt: at(TODAY) } }, false],
])('a meeting %s counts as just met: %s', (_case, changes, expected) => {
  expect(isMetRecently({ ...met, ...changes }, TODAY, ZONE)).toBe(expected)
})

const ready = {
  kind: 'networking',
  status: 'ready',
  meetingAt: at('2025-03-04'),
  personCount: 1,
  recapHasNoNextStep: true,
  hasReminder: false,
  nextStepSkippedAt: null,
}
test.each([
  ['6 days ago', {}, true],
  ['7 days ago', { meetingAt: at('2025-03-03') }, false],
  ['still in the works', { status: 'recapping' }, false],
  ['with a next step', { recapHasNoNextStep: false }, false],
  ['with a reminder', { hasReminder: true }, false],
  ['skipped', { nextStepSkippedAt: at(TODAY) }, false],
])('a meeting %s needs a next step: %s', (_case, changes, expected) => {
  expect(needsNextStep({ ...ready, ...changes }, TODAY, ZONE)).toBe(expected)
})

test('people gone quiet: those who matter, then those one owes, then the longest overdue', () => {
  const quiet = { priority: false, owesOverdue: false, rhythmDueAt: at('2025-03-01') }
  const inOrder = [
    { ...quiet, id: 'priority', priority: true, rhythmDueAt: at('2025-03-09') },
    { ...quiet, id: 'owed', owesOverdue: true, rhythmDueAt: at('2025-03-08') },
    { ...quiet, id: 'long overdue', rhythmDueAt: at('2025-02-01') },
    { ...quiet, id: 'same day, a' },
    { ...quiet, id: 'same day, b' },
  ]
  expect(orderGoneQuiet(inOrder.toReversed())).toEqual(inOrder)
})

test('the day is that of the zone, 23 hours long when clocks go forward', () => {
  expect(todayWindow('2025-03-09', ZONE)).toEqual({
    today: '2025-03-09',
    start: new Date('2025-03-09T05:00:00Z'),
    end: new Date('2025-03-10T04:00:00Z'),
  })
  expect(todayMeetingHorizon('2025-03-15', ZONE)).toEqual(new Date('2025-03-01T05:00:00Z'))
})
