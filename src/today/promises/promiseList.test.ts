import type { OpenPromiseItem } from '@/foundations/api/meetingRecords'

import { type HeldPromises, mergePromises, withoutReopened } from './promiseList'

const promise = (id: string) => ({ id }) as OpenPromiseItem
const listed = (...ids: string[]) => ids.map(promise)
const held = (...closed: [id: string, position: number, isSettled?: boolean][]): HeldPromises =>
  new Map(
    closed.map(([id, position, isSettled = true]) => [
      id,
      { row: promise(id), status: 'done', position, isSettled },
    ]),
  )
const shown = (list: OpenPromiseItem[], kept: HeldPromises) =>
  mergePromises(list, kept).map(({ row, closed }) => (closed ? `${row.id} ${closed}` : row.id))

test('closed promises keep their places, in whichever order they were closed', () => {
  const inPlace = ['a', 'b done', 'c', 'd done', 'e']
  expect(shown(listed('a', 'c', 'e'), held(['b', 1], ['d', 3]))).toEqual(inPlace)
  expect(shown(listed('a', 'c', 'e'), held(['d', 3], ['b', 1]))).toEqual(inPlace)
  expect(shown([], held(['d', 3], ['b', 1]))).toEqual(['b done', 'd done'])
})

test('a change under way is shown at once; one that the backend undid is open again', () => {
  const list = listed('a', 'b')
  const underWay = held(['b', 1, false])
  expect(withoutReopened(underWay, list)).toBe(underWay)
  expect(shown(list, underWay)).toEqual(['a', 'b done'])
  expect(shown(list, withoutReopened(held(['b', 1]), list))).toEqual(['a', 'b'])
})
