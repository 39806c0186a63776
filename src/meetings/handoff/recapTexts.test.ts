import type {
  ConversationRecap,
  InternalRecap,
  PromiseRecord,
} from '@/foundations/api/meetingRecords'

import { bulletText, copyAllText, copyPromisesText, intentText, shownPromises } from './recapCopies'
import { audienceName, recapShareText } from './recapShareText'

const today = '2026-12-17'
const rosa = { id: 'per_rosa', displayName: 'Rosa Quint', company: null }
const meeting = { title: ' Budget ', context: null }

const talk: ConversationRecap = {
  tldr: ' Rosa wants a pilot. ',
  theirIntent: { text: ' Soon. ', tags: ['buying', ' '] },
  decisions: ['Start in May', ' '],
  openQuestions: ['Who pays?'],
  keyPoints: ['Two teams'],
  nextStep: { text: ' Call ', dueDate: '2026-12-18' },
  myPromises: [
    { text: 'Send the offer', dueDate: '2026-12-18' },
    { text: 'Ask Ben', dueDate: null },
  ],
  theirPromises: [{ text: 'Check the budget', owner: 'Speaker 2', dueDate: null }],
}
const bare: ConversationRecap = {
  tldr: 'Short.',
  theirIntent: { text: '', tags: [] },
  keyPoints: [],
  nextStep: null,
  myPromises: [],
}
const team: InternalRecap = {
  kind: 'internal',
  summary: ' Shipping. ',
  decisions: ['Ship'],
  blockers: [],
  openQuestions: [],
  actionItems: [
    { owner: 'Ida', task: 'Test', dueDate: '2026-12-18', done: true },
    { owner: ' ', task: 'Write', dueDate: '2027-01-05' },
  ],
}
const record = (text: string, more: Partial<PromiseRecord> = {}) =>
  ({
    direction: 'mine',
    text,
    status: 'open',
    ownerName: null,
    dueDate: null,
    createdAt: '2026-12-01T00:00:00Z',
    ...more,
  }) as PromiseRecord

test('a conversation is copied whole', () => {
  const copy = { title: 'Budget', meta: 'Thu · 20 min', content: talk, today }
  expect(copyAllText({ ...copy, theirName: 'Rosa Quint' })).toBe(`Budget
Thu · 20 min

Summary
Rosa wants a pilot.

Their intent
buying
Soon.

Agreed
- Start in May

To confirm
- Who pays?

Key points
- Two teams

Next step
Call · Fri 18 Dec

You owe
- [ ] Send the offer · Fri 18 Dec
- [ ] Ask Ben

Rosa owes you
- [ ] Check the budget`)
  expect(copyAllText({ title: ' ', meta: '', content: bare, today })).toBe(`
Summary
Short.

Their intent
Not clear from the conversation.

Next step
No next step set.

You owe
Nothing promised.`)
})

test('a team meeting is copied whole, with what is still open first', () => {
  expect(copyAllText({ title: 'Standup', meta: '', content: team, today })).toBe(`Standup

Summary
Shipping.

Decisions
- Ship

Actions
- [ ] Write · Tue 5 Jan 2027
- [x] Ida: Test`)
})

test('promises are copied as they are ticked, or under their speakers', () => {
  const records = [
    record('Newer extra', { createdAt: '2026-12-03T00:00:00Z', status: 'dropped' }),
    record('Older extra', { createdAt: '2026-12-02T00:00:00Z' }),
    record('ask  BEN'),
    record('Send the offer', { status: 'done', dueDate: '2026-12-18' }),
  ]
  const shown = shownPromises(talk, records)
  expect(shown.mine.map(({ text }) => text)).toEqual([
    'Send the offer',
    'ask  BEN',
    'Older extra',
    'Newer extra',
  ])
  // No record is theirs, so the recap's own list stands for that side.
  expect(shown.theirs).toEqual([
    { text: 'Check the budget', owner: 'Speaker 2', dueDate: null, record: null },
  ])
  expect(copyPromisesText({ ...talk, nextStep: null }, shown, today, null)).toBe(`Next step
No next step set.

You owe
- [ ] ask  BEN
- [ ] Older extra
- [ ] Newer extra · Dropped
- [x] Send the offer · Fri 18 Dec

They owe you
- [ ] Check the budget`)
  const bySpeaker = copyPromisesText(talk, { mine: [], theirs: shown.theirs }, today, null, true)
  expect(bySpeaker.split('\n\n')[1]).toBe('Who promised what\n- [ ] Speaker 2: Check the budget')
})

test('parts are copied without what is blank', () => {
  expect(bulletText(undefined)).toBe('')
  expect(bulletText([' ', ' a '])).toBe('- a')
  expect(intentText({ ...talk, theirIntent: { text: ' ', tags: ['a', 'b'] } })).toBe('a, b')
})

test('the other side is sent no word of what Orvo made of them', () => {
  const shared = { content: talk, meeting, people: [rosa], on: '2026-12-16', today }
  expect(recapShareText({ ...shared, audience: 'them' })).toBe(`Recap of our meeting · Wed 16 Dec

Summary
Rosa wants a pilot.

Agreed
• Start in May

Key points
• Two teams

Next step
Call · Fri 18 Dec

On my side
• Send the offer (Fri 18 Dec)
• Ask Ben

On your side
• Check the budget`)
  expect(recapShareText({ ...shared, audience: 'team', bySpeaker: true }))
    .toBe(`Recap · Budget · Wed 16 Dec

Summary
Rosa wants a pilot.

Their intent
buying
Soon.

Agreed
• Start in May

To confirm
• Who pays?

Key points
• Two teams

Next step
Call · Fri 18 Dec

Who promised what
• Send the offer (Fri 18 Dec)
• Ask Ben
• Speaker 2: Check the budget`)
})

test.each(['them', 'team'] as const)('%s are sent the same recap of a team meeting', (audience) => {
  const shared = { content: team, meeting, people: [], on: null, today, audience }
  expect(recapShareText(shared)).toBe(`Team recap
Shipping.

Decisions
• Ship

Action items
○ No owner: Write (Tue 5 Jan 2027)
✓ Ida: Test (done)`)
})

test('a recap with nothing but a summary is four lines', () => {
  const shared = { content: bare, meeting, people: [], on: null, today }
  expect(recapShareText({ ...shared, audience: 'them' })).toBe(
    'Recap of our meeting\n\nSummary\nShort.',
  )
})

test.each([
  ['Rosa', [rosa]],
  ['Them', [{ ...rosa, displayName: ' ' }]],
  ['Them', [rosa, rosa]],
  ['Them', []],
])('%s can be chosen to send to', (name, people) => expect(audienceName(people)).toBe(name))
