import type { PersonListItem } from '@/foundations/api/meetingRecords'
import { matchesSearch } from '@/foundations/words/peopleSearch'
import { samplePerson } from '@/sample-backend/state/sampleRecords'

import { contactHeading, peopleListItems } from './peopleListItems'
import { personRowParts } from './personRowParts'
import { searchFor } from './usePeopleList'

const NOW = new Date('2026-12-17T08:00:00Z')
const person = (over: Partial<PersonListItem> = {}): PersonListItem => ({
  ...samplePerson('2026-12-16T08:00:00Z', { id: 'per_1', displayName: 'Zoë Park' }),
  latestMeeting: null,
  nextReminder: null,
  followupStatus: null,
  ...over,
})

test.each([
  ['2026-12-18', 'Today'],
  ['2026-12-16', 'Yesterday'],
  ['2026-12-11', 'Previous 7 days'],
  ['2026-12-10', 'Previous 30 days'],
  ['2026-11-18', 'Previous 30 days'],
  ['2026-11-17', 'November'],
  ['2025-12-30', 'December 2025'],
])('who was last spoken to on %s stands under "%s"', (day, heading) => {
  expect(contactHeading(day, '2026-12-17')).toBe(heading)
})

test('headings stand above runs, each with a key of its own', () => {
  const today = { lastContactAt: '2026-12-17T01:00:00Z' }
  const people = [person({ id: 'a', ...today }), person({ id: 'b' }), person({ id: 'c', ...today })]
  const entries = peopleListItems(people, 'UTC', NOW)
  expect(entries.map((entry) => (entry.kind === 'heading' ? entry.label : entry.key))).toEqual([
    'Today',
    'a',
    'Not met yet',
    'b',
    'Today',
    'c',
  ])
  expect(new Set(entries.map(({ key }) => key)).size).toBe(6)
})

const met = (status: NonNullable<PersonListItem['latestMeeting']>['status']) => ({
  id: 'mtg_1',
  source: 'in_person' as const,
  context: null,
  startedAt: '2026-12-16T08:00:00Z',
  status,
})

test.each([
  ['somebody new', {}, ['No meeting yet', 'Added yesterday', []]],
  [
    'who shared their details back',
    { source: 'share_back' as const },
    ['No meeting yet', 'Shared details back', []],
  ],
  [
    'a recap on its way, with a company',
    { company: 'Acme', latestMeeting: met('transcribing') },
    ['Yesterday', 'Acme', ['Transcribing warn']],
  ],
  [
    'the same without one',
    { latestMeeting: met('transcribing') },
    [null, 'Met yesterday · transcribing', []],
  ],
  [
    'a failed recap after a sent follow-up',
    { company: 'Acme', latestMeeting: met('failed'), followupStatus: 'sent' as const },
    ['Yesterday', 'Acme', ['Recap failed bad']],
  ],
  [
    'a failed recap and a follow-up to send',
    { company: 'Acme', latestMeeting: met('failed'), followupStatus: 'ready' as const },
    ['Yesterday', 'Acme', ['Recap failed bad', 'Follow up bad']],
  ],
])('the row of %s', (_who, details, expected) => {
  const { when, detail, chips } = personRowParts(person(details), 'UTC', NOW)
  expect([when, detail, chips.map(({ label, tone }) => `${label} ${tone}`)]).toEqual(expected)
})

test.each([
  ['zoe', true],
  ['ZOË p', true],
  ['example.com', true],
  ['+1 (555) 01', true],
  ['(15)', false],
  ['acme', false],
])('the search "%s" finds her: %s', (text, found) => {
  const zoe = person({ email: 'zoe@example.com', phone: '+15550123' })
  expect(matchesSearch(zoe, text)).toBe(found)
})

test('a long search text is cut between two characters, never through one', () => {
  expect(searchFor(`  ${'x'.repeat(150)}`)).toBe('x'.repeat(100))
  expect(searchFor(`${'x'.repeat(99)}😀y`)).toBe('x'.repeat(99))
  expect(searchFor(`${'x'.repeat(98)}😀`)).toBe(`${'x'.repeat(98)}😀`)
})
