import { accountInitials } from './accountMenu'

test.each([
  ['  ada  king lovelace ', 'x@example.com', 'AK'],
  ['🦉 owl', null, '🦉O'],
  [' ', ' bob@example.com', 'B'],
  [null, null, 'O'],
])('the account of %j with %j is marked %s', (displayName, email, initials) => {
  expect(accountInitials(displayName, email)).toBe(initials)
})
