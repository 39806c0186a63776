import { controlMetricsFor } from '../theme/controlMetrics'
import { contentColumnFor, meetingLayoutFor } from './contentColumn'

const NAV = 56

test.each([
  ['a phone', 392, 'form', 'android', null, { width: 360, inset: 16, wide: false }],
  ['a tablet', 800, 'card', 'android', null, { width: 720, inset: 40, wide: false, desk: false }],
  ['a tablet', 800, 'list', 'android', null, { width: 768, inset: 16 }],
  ['hardly any room', 20, 'form', 'android', null, { width: 0, inset: 10 }],
  ['a window', 1000, 'form', 'web', null, { width: 720, inset: 112, desk: true }],
  ['a window', 1000, 'card', 'web', null, { width: 772, inset: 86, contained: false }],
  ['a pane', 1000, 'card', 'web', 500, { width: 468, inset: 16, desk: false, contained: true }],
  ['a narrow window', 599, 'form', 'web', 300, { width: 567, wide: false, contained: false }],
] as const)('%s %i wide gives a %s column', (_what, window, kind, platform, container, column) => {
  expect(contentColumnFor(window, kind, platform, container, NAV)).toMatchObject(column)
})

test.each([
  [971, { beside: false }],
  [972, { beside: true, rail: 340, doc: 600, maxWidth: 1004 }],
  [1071, { beside: true, rail: 340, doc: 680, maxWidth: 1084 }],
  [1072, { beside: true, rail: 360, doc: 680, maxWidth: 1104 }],
])('a room of %i lays a meeting out as %p', (room, layout) => {
  expect(meetingLayoutFor(contentColumnFor(room + 32 + NAV, 'list', 'web'))).toEqual(layout)
  expect(meetingLayoutFor(contentColumnFor(room + 32, 'list', 'android'))).toEqual({
    beside: false,
  })
})

test('controls are small only for a pointer in a wide browser window', () => {
  const compact = (width: number, platform: string, pointer: boolean) =>
    controlMetricsFor(width, platform, pointer).compact
  expect(compact(600, 'web', true)).toBe(true)
  expect(compact(599, 'web', true)).toBe(false)
  expect(compact(1024, 'web', false)).toBe(false)
  expect(compact(1024, 'android', true)).toBe(false)
})
