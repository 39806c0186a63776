import type { ActionItem } from '@/foundations/api/meetingRecords'

import { cleanOwnerName, matchOwner, ownerChoices } from './actionItemOwners'
import { applyEdit, displayOrder, findItem, itemKey, keyString } from './actionItems'

const item = (task: string, more: Partial<ActionItem> = {}): ActionItem => ({
  task,
  owner: null,
  dueDate: null,
  ...more,
})
const tasks = (rows: { item: ActionItem }[]) => rows.map((row) => row.item.task)

test('equal tasks are told apart by their order, also in a newer list', () => {
  const items = [item('Call'), item('Write'), item('Call')]
  const second = itemKey(items, 2)
  const newer = [item('Call', { done: true }), item('Call'), item('Write')]
  expect(findItem(newer, second)).toBe(1)
  expect(applyEdit(newer, second, { kind: 'done', done: true })).toEqual([
    item('Call', { done: true }),
    item('Call', { done: true }),
    item('Write'),
  ])
  expect(applyEdit([item('Call')], second, { kind: 'done', done: true })).toBeNull()
})

test('an item that is open again carries no mark', () => {
  const items = [item('Call', { done: true })]
  const [open] = applyEdit(items, itemKey(items, 0), { kind: 'done', done: false })!
  expect(open).not.toHaveProperty('done')
})

test('done items come last, unless their rows are held', () => {
  const items = [item('a', { done: true }), item('b'), item('c')]
  const held = [keyString(itemKey(items, 0)), '0:gone', keyString(itemKey(items, 2))]
  expect(tasks(displayOrder(items, null))).toEqual(['b', 'c', 'a'])
  expect(tasks(displayOrder(items, held))).toEqual(['a', 'c', 'b'])
})

const user = { id: 'me', displayName: 'Nadia Rahman' }
const people = [
  { id: 'lena', displayName: 'Lena Okafor' },
  { id: 'ben', displayName: 'Ben Tan' },
  { id: 'ben2', displayName: 'Ben Lim' },
  { id: 'other', displayName: 'Nadia Rahman' },
]
test.each([
  [' lena  OKAFOR', 'lena'],
  ['Lena', 'lena'],
  ['Ben', undefined],
  ['Nadia Rahman', 'me'],
  ['Lena O', undefined],
  [' ', undefined],
])('the owner %j is %s', (owner, id) => {
  expect(matchOwner(owner, user, people)?.id).toBe(id)
})

test('owners are offered once each, also those who were typed before', () => {
  const items = ['Hafiz ', 'hafiz', 'Lena', null].map((owner) => item('x', { owner }))
  expect(ownerChoices(items, user, people).map(({ name }) => name)).toEqual([
    'Nadia Rahman',
    'Lena Okafor',
    'Ben Tan',
    'Ben Lim',
    'Hafiz',
  ])
})

test('a typed owner fits, and is never cut through a character', () => {
  expect(cleanOwnerName(' Ana \n Lopez ')).toBe('Ana Lopez')
  expect(cleanOwnerName('  ')).toBeNull()
  expect(cleanOwnerName('a'.repeat(150))).toHaveLength(100)
  expect(cleanOwnerName(`${'a'.repeat(99)}🎉`)).toBe('a'.repeat(99))
})
