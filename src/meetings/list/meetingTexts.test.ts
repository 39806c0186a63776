import type { MeetingListItem } from '@/foundations/api/meetingRecords'

import { dayHeading, meetingDayGroups } from './meetingDays'
import { type MeetingRowLook, meetingRowParts, spokenMeetingRow } from './meetingRowText'
import { searchMeetings } from './meetingSearch'

const ZONE = 'Asia/Kuala_Lumpur'
const NOW = new Date('2026-11-20T02:00:00Z')
const LENA = { id: 'per_lena', displayName: 'Lena Okafor', company: 'Café Brightfin' }

const meeting = (given: Partial<MeetingListItem> = {}): MeetingListItem => ({
  id: 'mtg',
  identityId: 'idn',
  source: 'web_recorder',
  status: 'ready',
  failureReason: null,
  title: 'Pilot',
  context: null,
  consentRecorded: true,
  consentRecordedAt: null,
  startedAt: '2026-11-19T06:05:00Z',
  durationSeconds: 1800,
  language: null,
  people: [LENA],
  createdAt: '2026-11-19T06:05:00Z',
  updatedAt: '2026-11-19T06:05:00Z',
  summaryLine: null,
  ...given,
})

let warn: jest.SpyInstance
beforeEach(() => {
  warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => warn.mockRestore())

test.each<[string, Partial<MeetingListItem>, Partial<MeetingRowLook>, object]>([
  ['people under a title of its own', {}, {}, { detail: '30 min · Lena Okafor', tag: null }],
  ['a title that names them already', { title: null }, {}, { detail: '30 min' }],
  ['nobody', { people: [] }, {}, { detail: '30 min · No one yet' }],
  ['a team', { kind: 'internal' }, { identityLabel: 'Kestu' }, { tag: 'Team · Kestu' }],
  ['a chip, which needs the room', { status: 'failed' }, { identityLabel: 'Kestu' }, { tag: null }],
  ['no people asked for', { durationSeconds: null }, { showPeople: false }, { detail: 'Call' }],
  ['its summary', { summaryLine: ' Agreed. ' }, { withSummary: true }, { detail: 'Agreed.' }],
  [
    'a blank summary',
    { summaryLine: ' ' },
    { withSummary: true },
    { detail: '30 min · Lena Okafor' },
  ],
  ['a day heading above', {}, { grouped: true }, { when: '14:05' }],
  ['no heading', {}, {}, { when: 'Yesterday 14:05' }],
  ['a time nobody can read', { startedAt: 'soon' }, {}, { when: null, title: 'Pilot' }],
])('a row with %s', (_case, given, look, shown) => {
  expect(
    meetingRowParts(meeting(given), { zone: ZONE, now: NOW, showPeople: true, ...look }),
  ).toMatchObject(shown)
})

test('a row is read out with everything that is known of its meeting', () => {
  const words = { zone: ZONE, now: NOW, showPeople: true }
  const call = meeting({ title: null, people: [], status: 'transcribing' })
  expect(spokenMeetingRow(call, words)).toBe(
    'Conversation, Call, Yesterday 14:05, 30 min, No one yet, Transcribing',
  )
})

test.each([
  ['2026-11-20', 'Today'],
  ['2026-11-19', 'Yesterday'],
  ['2026-11-21', 'Tomorrow'],
  ['2026-11-16', 'Monday, 16 November'],
  ['2025-12-26', 'Friday, 26 December 2025'],
])('the day %s is headed %s', (date, heading) => {
  expect(dayHeading(date, '2026-11-20')).toBe(heading)
})

test('days are those of the reader, and one unreadable time takes no other meeting along', () => {
  const late = meeting({ id: 'late', startedAt: '2026-11-19T17:30:00Z' })
  const broken = meeting({ id: 'broken', startedAt: null, createdAt: 'never' })
  const again = meeting({ id: 'again', startedAt: null, createdAt: '2026-11-19T17:00:00Z' })
  const groups = () => meetingDayGroups([late, broken, again], ZONE, NOW)
  expect(groups().map((entry) => (entry.kind === 'day' ? entry.label : entry.key))).toEqual([
    'Today',
    'late',
    'Undated',
    'broken',
    'Today',
    'again',
  ])
  expect(new Set(groups().map(({ key }) => key)).size).toBe(6)
  expect(warn).toHaveBeenCalledTimes(1)
})

test.each([
  ['cafe', true],
  ['CAFÉ pilot', true],
  ['okafor ﬁn', true],
  ['pilot coffee', false],
  ['team', false],
  ['  ', true],
])('a search for "%s" finds the meeting: %s', (query, found) => {
  const team = meeting({ kind: 'internal' })
  expect(searchMeetings([team], query)).toEqual(found ? [team] : [])
})
