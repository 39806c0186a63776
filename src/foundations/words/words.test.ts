import type {
  OpenPromiseItem,
  PersonEvent,
  PersonListItem,
  TodayPayload,
} from '@/foundations/api/meetingRecords'

import { dueChip, reminderChip } from './chips'
import { deviceName, reminderCapLine, settingsPathFor } from './deviceWords'
import { meetingTitle } from './meetingTitle'
import { nextStepDate, nextStepDue, nextStepSource } from './nextStepWords'
import {
  describeDueOn,
  describeLastContact,
  firstName,
  personHeadline,
  resolveTimeZone,
} from './peopleWords'
import {
  fromMeeting,
  isDueSoon,
  isSpeakerLabel,
  promiseDue,
  promiseLead,
  promiseSpoken,
  promiseText,
  yoursFirst,
} from './promiseWords'
import { elapsedWords, keepInTouchValue, quietReason, rhythmLabel } from './rhythmWords'
import { describeTimelineEvent } from './timelineWords'
import { todayBadge, todayCount, todayNeeds, todaySummary, todayTabLabel } from './todayWords'

const ZONE = 'UTC'
const NOW = new Date('2026-03-11T12:00:00Z') // a Wednesday
const TODAY = '2026-03-11'
const HOUR = 3_600_000
const DAY = 24 * HOUR
const at = (offsetMs: number) => new Date(NOW.getTime() + offsetMs).toISOString()

let warn: jest.SpyInstance
beforeEach(() => {
  warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

test.each([
  [{ title: ' Lunch ' }, ['Jane Doe'], 'Lunch'],
  [{ context: 'Expo hall' }, ['Jane Doe', ' Ann Li', '', 'Bo'], 'Expo hall with Jane, Ann and Bo'],
  [{ context: 'Expo hall' }, [], 'Expo hall'],
  [{ context: '🎉'.repeat(40) }, [], '🎉'.repeat(40)],
  [{ context: 'x'.repeat(41) }, ['Jane Doe'], 'Conversation with Jane'],
  [{ context: 'two\nlines' }, [], 'Conversation'],
])('the title of %j with %j', (meeting, names, title) => {
  expect(
    meetingTitle(
      meeting,
      names.map((displayName) => ({ displayName })),
    ),
  ).toBe(title)
})

describe('people', () => {
  const person = (changes: Partial<PersonListItem>) =>
    ({ source: 'manual', createdAt: at(-DAY), latestMeeting: null, ...changes }) as PersonListItem
  const met = (changes: object) => ({
    latestMeeting: {
      id: 'm1',
      source: 'in_person' as const,
      status: 'ready' as const,
      context: ' Expo hall ',
      startedAt: at(-DAY),
      ...changes,
    },
  })
  const nextReminder = { id: 'r1', text: 'Call', dueAt: at(DAY) }

  test.each([
    [{ source: 'share_back' as const }, 'Shared details back · no meeting yet'],
    [{}, 'Added yesterday · no meeting yet'],
    [{ createdAt: 'soon' }, 'Added · no meeting yet'],
    [met({}), 'Met yesterday · Expo hall'],
    [met({ startedAt: null, context: ' ' }), 'Met · recap ready'],
    [{ ...met({}), nextReminder }, 'Met yesterday · reminder tomorrow'],
    [{ ...met({ status: 'transcribing' }), nextReminder }, 'Met yesterday · transcribing'],
    [met({ source: 'web_recorder' }), 'Call · yesterday · recap ready'],
    [met({ source: 'hologram', startedAt: null, status: 'dreaming' }), 'Meeting · in progress'],
  ])('the last contact of %j', (changes, line) => {
    expect(describeLastContact(person(changes), ZONE, NOW)).toBe(line)
    expect(warn).toHaveBeenCalledTimes('createdAt' in changes ? 1 : 0)
  })

  test.each([
    [
      { followupStatus: 'ready' as const, nextReminder },
      { label: 'follow up', tone: 'bad' },
    ],
    [
      { followupStatus: 'sent' as const, nextReminder },
      { label: 'tomorrow', tone: 'warn' },
    ],
    [{ followupStatus: 'sent' as const }, { label: 'sent', tone: 'orvo' }],
    [{ followupStatus: 'failed' as const }, { label: 'check recap', tone: 'warn' }],
    [{ followupStatus: 'pending' as const }, null],
  ])('the chip of %j', (changes, chip) => {
    expect(dueChip({ nextReminder: null, ...changes }, ZONE, NOW)).toEqual(chip)
  })

  test('a reminder is overdue only once its time has passed', () => {
    expect(reminderChip(at(-1), ZONE, NOW)).toEqual({ label: 'overdue', tone: 'bad' })
    expect(reminderChip(at(0), ZONE, NOW)).toEqual({ label: 'today', tone: 'warn' })
    expect(reminderChip('soon', ZONE, NOW)).toEqual({ label: 'reminder', tone: 'warn' })
  })

  test('names, headlines and zones fall back to what there is', () => {
    expect([firstName('  Jane  Doe'), firstName(' ')]).toEqual(['Jane', ''])
    expect(personHeadline({ role: ' ', company: ' Acme ' })).toBe('Acme')
    expect(personHeadline({ role: 'CEO', company: 'Acme' })).toBe('CEO · Acme')
    expect(personHeadline({ role: null })).toBeNull()

    const zones = ['Europe/Lisbon', 'Mars/Olympus', 'Mars/Olympus', null]
    expect(zones.map((zone) => resolveTimeZone(zone, () => 'device'))).toEqual([
      'Europe/Lisbon',
      'device',
      'device',
      'device',
    ])
    expect(warn).toHaveBeenCalledTimes(1)
  })

  test.each([
    ['2026-03-10', 'overdue', 'overdue'],
    ['2026-03-11', 'today', 'today'],
    ['2026-03-17', 'Tue', 'this_week'],
    ['2026-03-18', '18 Mar', 'later'],
    ['next week', 'next week', 'later'],
  ])('due on %s is %s', (dueOn, label, timing) => {
    expect(describeDueOn(dueOn, new Date(2026, 2, 11, 23, 30))).toEqual({ label, timing })
  })
})

test('the timeline tells what happened and what it opens, also of kinds it does not know', () => {
  const describe = (kind: string, details: object = {}, occurredAt = at(-DAY)) => {
    const event = { id: 'e1', kind, details, occurredAt, meetingId: 'm1' } as unknown as PersonEvent
    const { title, icon, tone, meetingId, detail } = describeTimelineEvent(event, ZONE, NOW)
    return [title, icon, tone, meetingId, detail].join(' | ')
  }
  expect([
    describe('meeting_linked', { source: 'import', context: ' Expo ' }),
    describe('meeting_linked'),
    describe('followup_sent', { channel: 'whatsapp' }),
    describe('followup_sent', { channel: 'pigeon' }),
    describe('reached_out', { channel: 'phone' }),
    describe('reminder_created', { text: ' ' }, 'soon'),
    describe('danced'),
    describe('danced'),
  ]).toEqual([
    'Imported call · Expo | icloud.and.arrow.up | orvo | m1 | Yesterday',
    'Meeting | person.2.fill | orvo | m1 | Yesterday',
    'Sent on WhatsApp | message.fill | brand | m1 | Yesterday',
    'Follow-up sent | paperplane.fill | brand | m1 | Yesterday',
    'Got in touch by phone | phone.fill | brand |  | Yesterday',
    'Reminder set | bell.fill | warn |  | ',
    'Activity | circle.fill | neutral | m1 | Yesterday',
    'Activity | circle.fill | neutral | m1 | Yesterday',
  ])
  expect(warn.mock.calls.flat()).toEqual([
    expect.stringContaining('timeline occurredAt could not be read as a day'),
    '[people] unknown timeline event kind "danced"',
  ])
})

test('the device is called by its name', () => {
  expect([deviceName('android'), deviceName('ios')]).toEqual(['phone', 'iPhone'])
  expect(settingsPathFor('Microphone', 'android')).toContain(
    'then Permissions, and turn on Microphone.',
  )
  expect(settingsPathFor('Microphone', 'ios')).toContain('scroll to Orvo, and turn on Microphone.')
  expect(reminderCapLine(60, 3, 'ios')).toBe(
    'iOS rings at most 60 upcoming reminders; 3 later ones are set when earlier ones pass.',
  )
})

describe('Today', () => {
  const promise = (direction: string, dueDate: string | null) => ({ direction, dueDate })
  const payload = {
    met: [{ followup: { status: 'ready' } }, { followup: { status: 'sent' } }, { followup: null }],
    nextSteps: [{}, {}],
    promises: [
      promise('theirs', TODAY),
      promise('mine', null),
      promise('mine', '2026-03-12'),
      promise('mine', TODAY),
      promise('mine', '2026-03-01'),
    ],
    noNextStep: [],
    quiet: [{}],
  } as unknown as TodayPayload

  test('counts what asks for something to be done', () => {
    expect(todayCount(payload)).toBe(11)
    expect(todayNeeds(payload, TODAY)).toEqual({ followups: 1, promisesDue: 2, steps: 2 })
    expect(todaySummary(payload, TODAY)).toBe(
      '1 follow-up to send · 2 promises due · 2 next steps due',
    )
    expect(todaySummary({ ...payload, promises: [] }, TODAY)).toBe(
      '1 follow-up to send · 2 next steps due',
    )
    expect(todaySummary({ ...payload, met: [], promises: [], nextSteps: [] }, TODAY)).toBeNull()
    expect(todaySummary(payload, null)).toBeNull()
  })

  test.each([
    [-1, undefined, 'Today'],
    [0, undefined, 'Today'],
    [1, '1', 'Today, 1 item'],
    [99, '99', 'Today, 99 items'],
    [100, '99+', 'Today, 99+ items'],
  ])('the badge of %d', (count, badge, label) => {
    expect(todayBadge(count)).toBe(badge)
    expect(todayTabLabel(badge)).toBe(label)
  })
})

describe('promises', () => {
  test('a voice that nobody named is told from a name', () => {
    const labels = ['Speaker', ' speaker 2', 'spk_1', 'SPK-3', 'Unknown speaker 4']
    expect(labels.filter((name) => !isSpeakerLabel(name))).toEqual([])
    const names = ['Speakers', 'Speaker 2b', 'Jane Speaker', 'unknown', '', null]
    expect(names.filter(isSpeakerLabel)).toEqual([])
  })

  test.each([
    ['mine', null, 'Jane Doe', 'You owe Jane'],
    ['mine', null, null, 'You owe them'],
    ['theirs', 'Ann Li', 'Jane Doe', 'Jane owes you'],
    ['theirs', 'Ann Li', null, 'Ann owes you'],
    ['theirs', 'Speaker 1', null, 'They owe you'],
    ['theirs', null, null, 'They owe you'],
  ] as const)('%s of %s with %s: %s', (direction, ownerName, personName, lead) => {
    expect(promiseLead({ direction, ownerName }, personName)).toBe(lead)
  })

  test('due dates, full stops, order and origin', () => {
    expect(promiseDue(null, TODAY)).toBe('no date')
    expect(promiseDue('2026-03-10', TODAY)).toBe('overdue · was due yesterday')
    expect(promiseDue(TODAY, TODAY)).toBe('due today')
    expect(
      ['2026-03-01', '2026-03-18', '2026-03-19', null].map((due) => isDueSoon(due, TODAY)),
    ).toEqual([true, true, false, false])
    expect([' Send v1.2... ', '送る。', 'Really?'].map(promiseText)).toEqual([
      'Send v1.2',
      '送る',
      'Really?',
    ])
    const row = {
      direction: 'mine',
      text: 'Send the deck.',
      dueDate: '2026-03-13',
      person: { displayName: 'Jane Doe' },
    } as OpenPromiseItem
    expect(promiseSpoken(row, TODAY)).toBe('You owe Jane: Send the deck, due Fri')

    const theirs = { direction: 'theirs', id: 1 } as const
    const mine = { direction: 'mine', id: 2 } as const
    expect(yoursFirst([theirs, mine, { ...theirs, id: 3 }]).map(({ id }) => id)).toEqual([2, 1, 3])

    const startedAt = at(-DAY)
    expect(fromMeeting({ startedAt }, null, ZONE, NOW)).toBe('From a conversation · yesterday')
    expect(fromMeeting({ startedAt }, 'Jane Doe', ZONE, NOW)).toBe(
      'From Conversation with Jane · yesterday',
    )
  })
})

describe('next steps', () => {
  test.each([
    ['1m', '2024-01-31', '2024-02-29'],
    ['1m', '2026-01-31', '2026-02-28'],
    ['1m', '2026-12-15', '2027-01-15'],
    ['1w', '2026-04-28', '2026-05-05'],
    ['2w', '2026-04-28', '2026-05-12'],
  ] as const)('%s from %s is %s', (choice, from, date) => {
    expect(nextStepDate(choice, from)).toBe(date)
  })

  test('tell where they came from and when they are due', () => {
    const person = { id: 'p1', displayName: 'Jane Doe', company: null }
    const brief = { lastMeeting: { meetingId: 'm1', title: ' Lunch ' } } as never
    expect(nextStepSource({ meetingId: null, person, brief })).toBeNull()
    expect(nextStepSource({ meetingId: 'm1', person, brief })).toBe('From Lunch')
    expect(nextStepSource({ meetingId: 'm2', person, brief })).toBe(
      'From your conversation with Jane Doe',
    )
    expect(nextStepSource({ meetingId: 'm2', person: null, brief: null })).toBe(
      'From your conversation',
    )
    expect(nextStepDue({ dueAt: at(-DAY) }, ZONE, NOW)).toBe('Overdue · yesterday')
    expect(nextStepDue({ dueAt: at(-3 * HOUR) }, ZONE, NOW)).toBe('Due today · 09:00')
  })
})

describe('rhythms', () => {
  test('are said in the largest unit that fits', () => {
    const days = [7, 14, 30, 45, 56, 60, 90, 180, 210, 365, 420]
    expect(days.map(rhythmLabel)).toEqual([
      'Every week',
      'Every 2 weeks',
      'Monthly',
      'Every 45 days',
      'Every 8 weeks',
      'Every 2 months',
      'Every 3 months',
      'Every 6 months',
      'Every 7 months',
      'Yearly',
      'Every 420 days',
    ])
    const spans = [-3, 0, 1, 13, 14, 59, 60, 729, 730, 731]
    expect(spans.map((span) => elapsedWords(0, span * DAY).text)).toEqual([
      '0 days',
      '0 days',
      '1 day',
      '13 days',
      '2 weeks',
      '8 weeks',
      '1 month',
      '23 months',
      '1 year',
      '2 years',
    ])
  })

  test.each([
    [30, at(-40 * DAY), '5 weeks · your rhythm is monthly'],
    [90, at(-100 * DAY), '3 months · your rhythm is every 3'],
    [90, at(-800 * DAY), '2 years · your rhythm is every 3 months'],
    [14, null, 'No contact yet · your rhythm is every 2 weeks'],
    [14, 'soon', 'No contact yet · your rhythm is every 2 weeks'],
  ])('quiet for a rhythm of %d days since %s', (rhythmDays, lastContactAt, reason) => {
    expect(quietReason({ rhythmDays, lastContactAt }, NOW)).toBe(reason)
  })

  test.each([
    [null, null, 'Off'],
    [30, null, 'Monthly'],
    [30, at(-23 * HOUR), 'Monthly · due today'],
    [30, at(-25 * HOUR), 'Monthly · 1 day late'],
    [60, at(DAY), 'Every 2 months · next by tomorrow'],
  ])('a rhythm of %s days due at %s', (rhythmDays, rhythmDueAt, value) => {
    expect(keepInTouchValue({ rhythmDays, rhythmDueAt }, ZONE, NOW)).toBe(value)
  })
})
