import type { Fact, FactPredicate, FactSide } from '@/foundations/api/meetingRecords'

import {
  factLineFor,
  factSentence,
  mentionSides,
  mergeFactGroups,
  receiptMeeting,
  reviewHeadline,
  splitReviewFacts,
} from './factWording'

const TODAY = '2026-12-17'
const you: FactSide = { kind: 'user' }
const rosa: FactSide = { kind: 'person', personId: 'per_rosa', displayName: 'Rosa Quint' }
const ben: FactSide = { kind: 'mention', name: 'Ben Ode' }
const words = (text: string, date: string | null = null): FactSide => ({ kind: 'text', text, date })
const entity = (entityKind: 'organisation' | 'topic' | 'event', name: string): FactSide => ({
  kind: 'entity',
  entityId: 'ent_1',
  entityKind,
  name,
})

const fact = (
  subject: FactSide,
  predicate: FactPredicate,
  object: FactSide,
  more: Partial<Fact> = {},
) =>
  ({
    id: 'fct_1',
    subject,
    predicate,
    object,
    editedText: null,
    status: 'suggested',
    ...more,
  }) as Fact

test.each<[string, Fact]>([
  ['You work at Acme', fact(you, 'works_at', entity('organisation', 'Acme'))],
  ['Rosa Quint needs a new payroll tool', fact(rosa, 'needs', words('A new payroll tool'))],
  [
    'Ben Ode cares about The Acme launch',
    fact(ben, 'cares_about', entity('topic', 'The Acme launch')),
  ],
  ['Rosa Quint was at The harbour fair', fact(rosa, 'met_at', entity('event', 'The harbour fair'))],
  ['You need new office chairs', fact(you, 'needs', entity('topic', 'New office chairs'))],
  ['Rosa Quint offers the 2027 budget', fact(rosa, 'offers', words('The 2027 budget'))],
  ['Rosa Quint offers An API launch', fact(rosa, 'offers', words('An API launch'))],
  ['Rosa Quint needs Hiring', fact(rosa, 'needs', words('Hiring'))],
  ['Rosa Quint knows you', fact(rosa, 'knows', you)],
  [
    'Coming up for you: Book launch · Tue 3 Mar',
    fact(you, 'has_coming_up', words('Book launch', '2026-03-03')),
  ],
  [
    'Coming up for Rosa Quint: A fair · Wed 3 Mar 2027',
    fact(rosa, 'has_coming_up', words('A fair', '2027-03-03')),
  ],
  ['My own words', fact(you, 'has_coming_up', words('Fair'), { editedText: 'My own words' })],
  ['Rosa Quint: chess', fact(rosa, 'plays' as FactPredicate, words('chess'))],
])('%s', (sentence, told) => expect(factSentence(told, TODAY)).toBe(sentence))

test('on their own page people read only what is told of them', () => {
  const told = fact(rosa, 'needs', words('A new payroll tool'))
  expect(factLineFor(told, 'per_rosa', TODAY)).toBe('A new payroll tool')
  expect(factLineFor(told, 'per_other', TODAY)).toBe('Rosa Quint needs a new payroll tool')
  expect(factLineFor({ ...told, editedText: 'Payroll' }, 'per_rosa', TODAY)).toBe('Payroll')
})

test.each([
  [
    'Quarterly review · Yesterday, 14:05 · at 3:07',
    { meetingTitle: ' Quarterly review ', startSeconds: 187.9 },
  ],
  ['Conversation · Yesterday, 14:05', { meetingTitle: null, startSeconds: null }],
  [
    'Conversation · at 0:00',
    { meetingTitle: null, startSeconds: 0, meetingStartedAt: 'some time ago' },
  ],
])('a receipt reads "%s"', (line, receipt) => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const heard = { receipt: { meetingStartedAt: '2026-12-16T13:05:00Z', ...receipt } } as Fact
  expect(receiptMeeting(heard, 'Europe/Berlin', new Date('2026-12-17T08:00:00Z'))).toBe(line)
})

test('pages become one list: each fact once, confirmed ones first, in the order of the headings', () => {
  const one = (id: string, status: Fact['status']) => fact(rosa, 'needs', ben, { id, status })
  const merged = mergeFactGroups([
    [
      { predicate: 'needs', facts: [one('a', 'suggested'), one('b', 'confirmed')] },
      { predicate: 'plays' as FactPredicate, facts: [one('x', 'confirmed')] },
    ],
    [
      { predicate: 'works_at', facts: [one('c', 'suggested')] },
      { predicate: 'needs', facts: [one('a', 'suggested'), one('d', 'confirmed')] },
    ],
  ])
  expect(merged.map(({ predicate, facts }) => [predicate, facts.map(({ id }) => id)])).toEqual([
    ['works_at', ['c']],
    ['needs', ['b', 'd', 'a']],
  ])
})

test.each<[string, Fact['status'][]]>([
  ['2 to check', ['confirmed', 'suggested', 'rejected', 'suggested']],
  ['Orvo remembers 1 thing from this meeting', ['confirmed', 'rejected']],
  ['Orvo remembers 0 things from this meeting', ['rejected']],
])('a review is headed "%s"', (headline, statuses) => {
  const facts = statuses.map((status) => fact(you, 'needs', ben, { status }))
  expect(reviewHeadline(facts)).toBe(headline)
  expect(Object.values(splitReviewFacts(facts)).flat()).not.toContainEqual(
    expect.objectContaining({ status: 'rejected' }),
  )
})

test('both sides of a fact can name somebody unknown', () => {
  expect(mentionSides(fact(ben, 'knows', { kind: 'mention', name: 'Ida' }))).toEqual([
    { side: 'subject', name: 'Ben Ode' },
    { side: 'object', name: 'Ida' },
  ])
})
