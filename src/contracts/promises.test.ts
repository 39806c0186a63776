import {
  matchKey,
  promisePersonFor,
  PromiseRecord,
  promiseWords,
  reconcilePromises,
  wordOverlap,
  type PromiseCandidate,
  type ReconcilablePromise,
} from './promises'

const candidate = (text: string, changes: Partial<PromiseCandidate> = {}): PromiseCandidate => ({
  direction: 'mine',
  text,
  ownerName: null,
  dueDate: null,
  personId: 'ana',
  ...changes,
})
const kept = (
  id: string,
  text: string,
  changes: Partial<ReconcilablePromise> = {},
): ReconcilablePromise => ({
  ...candidate(text),
  id,
  status: 'open',
  matchKey: matchKey(text),
  createdAt: new Date('2025-01-01'),
  ...changes,
})
const theirs = { direction: 'theirs' } as const
const done = { status: 'done' } as const

describe('words', () => {
  test.each([
    ['Send the pricing deck on Friday', ['send', 'pricing', 'deck', 'friday']],
    ['买咖啡abc', ['买', '咖', '啡', 'abc']],
    ['for the', []],
  ])('%s', (text, words) => {
    expect([...promiseWords(text)]).toEqual(words)
  })

  test('overlap is the share of the second text that the first has too', () => {
    expect(wordOverlap('发报价单', '报价单发送')).toBeCloseTo(4 / 5)
    expect(wordOverlap('send deck', 'to the')).toBe(0)
  })
})

describe('a new recap', () => {
  test('keeps a promise that reads the same, and tells only what changed', () => {
    const existing = [kept('1', 'Call the bank'), kept('2', 'Send notes', theirs)]
    const moved = candidate('send  notes', { ...theirs, personId: 'ben' })
    expect(reconcilePromises(existing, [candidate('Call the bank'), moved])).toEqual({
      inserts: [],
      updates: [
        {
          id: '2',
          text: 'send  notes',
          matchKey: 'send notes',
          ownerName: null,
          dueDate: null,
          personId: 'ben',
        },
      ],
      deletes: [],
    })
  })

  test('knows a closed promise again in new words, but replaces an open one', () => {
    const reworded = candidate('Send the pricing deck on Friday')
    const old = 'Send pricing deck by Friday'
    expect(reconcilePromises([kept('1', old, done)], [reworded])).toMatchObject({
      inserts: [],
      updates: [{ id: '1', text: reworded.text }],
      deletes: [],
    })
    expect(reconcilePromises([kept('1', old)], [reworded])).toEqual({
      inserts: [reworded],
      updates: [],
      deletes: ['1'],
    })
  })

  test("never takes another person's closed promise for a reworded one", () => {
    const closed = kept('1', 'Send pricing deck', { ...theirs, ...done })
    const another = candidate('Send the pricing deck soon', { ...theirs, personId: 'ben' })
    expect(reconcilePromises([closed], [another])).toEqual({
      inserts: [another],
      updates: [],
      deletes: [],
    })
  })

  test('matches each record once: the same words first, then the older of equals', () => {
    const existing = [
      kept('younger', 'Send deck Monday', { ...done, createdAt: new Date('2025-01-03') }),
      kept('older', 'Send deck Tuesday', done),
      kept('same', 'Send deck Friday', { ...done, createdAt: new Date('2024-01-01') }),
    ]
    const { updates, inserts } = reconcilePromises(existing, [
      candidate('Send deck soon'),
      candidate('Send deck Friday'),
    ])
    expect(updates.map(({ id }) => id)).toEqual(['older'])
    expect(inserts).toEqual([])
  })

  test('tells a repeated promise once for each side', () => {
    const repeated = ['Call the bank', 'call  the bank '].map((text) => candidate(text))
    const { inserts } = reconcilePromises([], [...repeated, candidate('Call the bank', theirs)])
    expect(inserts.map(({ direction }) => direction)).toEqual(['mine', 'theirs'])
  })
})

const josé = { id: 'josé', displayName: 'José Silva' }
const ana = { id: 'ana', displayName: 'Ana Silva' }
test.each([
  ['my promise, to the first person', 'mine', null, [josé, ana], 'josé'],
  ['my promise with nobody there', 'mine', null, [], null],
  ['a name without its accent', 'theirs', 'Jose', [ana, josé], 'josé'],
  ['a name that two people share', 'theirs', 'Silva', [ana, josé], null],
  ['a speaker label, one person', 'theirs', 'Speaker 2', [ana], 'ana'],
  ['a speaker label, two people', 'theirs', 'Speaker 2', [ana, josé], null],
  ['no name, two people', 'theirs', null, [ana, josé], null],
] as const)('whom a promise concerns: %s', (_case, direction, ownerName, people, expected) => {
  expect(promisePersonFor(direction, ownerName, people)).toBe(expected)
})

test('a closed promise is reopened before it is closed in another way', () => {
  const later = { now: new Date('2025-02-01') }
  const context = { now: new Date('2025-01-01'), ids: { uuid: () => crypto.randomUUID() } }
  const promise = PromiseRecord.create(
    { ...candidate('Call'), userId: 'u', meetingId: 'm', meetingAt: context.now },
    context,
  )
  const closed = PromiseRecord.setStatus(promise, 'done', later)
  if (!closed.ok) throw closed.error
  expect(closed.value).toMatchObject({ status: 'done', closedAt: later.now })
  expect(PromiseRecord.setStatus(closed.value, 'done', context)).toEqual(closed)
  expect(PromiseRecord.setStatus(closed.value, 'dropped', later)).toMatchObject({
    error: { message: 'Reopen the promise before changing how it was closed.' },
  })
  const reopened = PromiseRecord.reopen(closed.value, later)
  expect(reopened).toMatchObject({ status: 'open', closedAt: null })
  expect(PromiseRecord.setStatus(reopened, 'dropped', later).ok).toBe(true)
})
