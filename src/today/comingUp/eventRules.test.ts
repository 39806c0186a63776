import { eventTimeLabel, invitedItems, orderEvents } from './eventRules'

const NEW_YORK = 'America/New_York'
const local = (day: number, time: string) =>
  `2026-12-${String(day).padStart(2, '0')}T${time}:00-05:00`
const event = (startsAt: string, endsAt: string, allDay = false) => ({ startsAt, endsAt, allDay })
const hour = (day: number, from: string, to: string) => event(local(day, from), local(day, to))

test.each([
  ['runs', hour(10, '09:30', '10:30'), 'Now'],
  ['runs since yesterday', event(local(9, '22:00'), local(10, '11:00')), 'Now'],
  ['starts within the hour', hour(10, '11:00', '12:00'), 'in 60 min'],
  ['starts later today', hour(10, '11:01', '12:30'), '11:01 AM – 12:30 PM'],
  ['is tomorrow', hour(11, '00:10', '01:00'), 'Tomorrow 12:10 AM'],
  ['is later', hour(14, '15:00', '16:00'), 'Mon 14 Dec 3:00 PM'],
  ['lasts today', event(local(10, '00:00'), local(11, '00:00'), true), 'All day'],
  ['lasts tomorrow', event(local(11, '00:00'), local(12, '00:00'), true), 'Tomorrow, all day'],
  [
    'is written as a day of UTC',
    event('2026-12-12T00:00:00Z', '2026-12-13T00:00:00Z', true),
    'Sat 12 Dec, all day',
  ],
])('an event that %s says so', (_what, item, label) => {
  expect(eventTimeLabel(item, NEW_YORK, new Date(local(10, '10:00')))).toBe(label)
})

test('running events come first and whole days last, until the evening of their day', () => {
  const ended = hour(10, '19:00', '19:59')
  const running = hour(10, '19:30', '21:00')
  const later = hour(11, '09:00', '10:00')
  const sameTime = { ...later }
  const wholeDay = event('2026-12-10T00:00:00Z', '2026-12-11T00:00:00Z', true)
  const unreadable = event(local(11, '09:00'), 'soon')
  const ordered = orderEvents(
    [wholeDay, later, unreadable, sameTime, running, ended],
    new Date(local(10, '20:00')),
    NEW_YORK,
  )
  expect(ordered).toEqual([running, later, sameTime, wholeDay])
  expect(ordered[1]).toBe(later)
})

test('three guests are named, those who are known by their own name', () => {
  const guest = (email: string, name: string | null = null) => ({ email, name, person: null })
  const known = { id: 'p1', displayName: 'Ada Byron', company: null }
  const { shown, more } = invitedItems({
    attendees: [
      { ...guest('a@x.example', 'ada'), person: known },
      guest('b@x.example'),
      guest('c', 'C'),
      guest('d'),
    ],
    moreAttendees: 2,
  })
  expect(shown.map(({ label, personId }) => [label, personId])).toEqual([
    ['Ada Byron', 'p1'],
    ['b@x.example', null],
    ['C', null],
  ])
  expect(more).toBe(3)
})
