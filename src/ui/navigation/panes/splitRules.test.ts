import {
  recordOfRoute,
  routesAfterDelete,
  routesAfterPick,
  shownRecord,
  splitLayoutFor,
  stackStateFor,
  type RouteLike,
} from './splitRules'

const list: RouteLike = { name: 'meetings', key: 'list' }
const recap = (id: string) => ({ name: 'recap/[meetingId]', params: { meetingId: id } })
const person = (id: string) => ({ name: 'person/[personId]', params: { personId: id } })
const A = { kind: 'recap', id: 'A' } as const
const B = { kind: 'recap', id: 'B' } as const
const P = { kind: 'person', id: 'P' } as const

test.each([
  ['the open one again', [list, recap('A')], A, null],
  ['another', [list, recap('A')], B, [list, recap('B')]],
  ['another, with no list beneath', [recap('A')], B, [{ name: 'meetings' }, recap('B')]],
  ['the first', [list], A, 'push'],
  ['a person opened from a recap', [list, recap('A'), person('P')], P, [list, person('P')]],
])('picking %s in the list', (_which, routes, picked, result) => {
  expect(routesAfterPick({ routes }, 'meetings', picked)).toEqual(result)
})

test('routes above the open page count for nothing', () => {
  const state = { routes: [list, recap('A'), person('P')], index: 0 }
  expect(routesAfterPick(state, 'meetings', B)).toBe('push')
  expect(shownRecord(state)).toBeNull()
})

test('a deleted record leaves with all that was opened from it', () => {
  const routes = [list, recap('A'), person('P')]
  expect(routesAfterDelete({ routes }, 'meetings', [A])).toEqual([list])
  expect(routesAfterDelete({ routes }, 'meetings', [B])).toBeNull()
  expect(routesAfterDelete({ routes: [recap('A')] }, 'meetings', [A])).toEqual([
    { name: 'meetings' },
  ])
})

test('a stack is found wherever it is nested, and only real ids are records', () => {
  const inner = { routes: [recap('A')] }
  const root = { routes: [{ name: '(app)', state: { routes: [{ name: 'x', state: inner }] } }] }
  expect(stackStateFor(root, 'x')).toBe(inner)
  expect(stackStateFor(root, 'y')).toBeNull()
  expect(recordOfRoute(recap(''))).toBeNull()
})

test.each([
  [876, null, false, { split: false }],
  [877, null, false, { split: true, list: 300, pane: 520, collapsed: false, auto: false }],
  [1356, null, true, { split: true, list: 0, pane: 1300, collapsed: true, auto: true }],
  [1356, false, true, { split: true, list: 300, pane: 999, collapsed: false, auto: true }],
  [1357, null, true, { split: true, list: 300, pane: 1000, collapsed: false, auto: false }],
])('a window %i wide (list %s, recap open: %s)', (width, chosen, recapOpen, layout) => {
  expect(splitLayoutFor(width, 'web', 56, chosen, 300, recapOpen)).toEqual(layout)
  expect(splitLayoutFor(width, 'android', 56, chosen, 300, recapOpen)).toEqual({ split: false })
})
