import { initialsOf, tintFor } from './Avatar'

test.each([
  ['  red   fox ', 'RF'],
  ['red', 'R'],
  ['red fox den', 'RD'],
  ['   ', '?'],
  ['🦊 fox', '🦊F'],
])('%p has the initials %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials)
})

test('a person keeps their colour on every device', () => {
  expect([tintFor(''), tintFor('abc')]).toEqual([1, 5])
})
