import { compareVersions, updateState } from './appVersions'

test.each([
  ['1.10', '1.9', 1],
  [' 2.0 ', '2', 0],
  ['1.2.3', '1.3', -1],
  ['1.2.3.4.5', '1', null],
  ['1.a', '1', null],
  ['123456', '1', null],
  [undefined, '1', null],
])('version %s beside %s', (first, second, result) => {
  expect(compareVersions(first, second)).toBe(result)
})

test('an update is required before it is offered, and never by a version nobody can read', () => {
  expect(updateState('1.0', { latest: null, minimum: '1.1' })).toBe('required')
  expect(updateState('1.1', { latest: '1.2', minimum: null })).toBe('available')
  expect(updateState('1.2', { latest: '1.2', minimum: '1.0' })).toBe('current')
  expect(updateState('beta', { latest: '9', minimum: '9' })).toBe('current')
})
