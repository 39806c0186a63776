import {
  isPlausibleEmail,
  missingSignUpFieldsMessage,
  normalizeCode,
  splitFullName,
} from './inputRules'

test.each([
  ['ada@b.co', true],
  ['ada@mail.b.co', true],
  ['ada@b', false],
  ['ada@b.', false],
  ['ada@.co', false],
  ['a da@b.co', false],
  ['ada@b@c.co', false],
])('%s can be an address: %s', (text, plausible) => {
  expect(isPlausibleEmail(text)).toBe(plausible)
})

test.each([
  ['123 456', '123456'],
  ['Your code: 12-34-56', '123456'],
  ['12345a67890', '123456'],
  ['١٢٣', ''],
])('the code in "%s" is "%s"', (text, code) => {
  expect(normalizeCode(text)).toBe(code)
})

test('a full name is split after its first word', () => {
  expect(splitFullName('  Ada  van   Berg ')).toEqual({ firstName: 'Ada', lastName: 'van Berg' })
  expect(splitFullName(' ')).toStrictEqual({ firstName: '' })
})

test.each([
  [['last_name'], 'Please enter your first and last name.'],
  [['first_name'], 'Please enter your name.'],
  [['first_name', 'last_name'], /contact support/],
  [['phone_number'], /contact support/],
  [[], /contact support/],
])('when %j is missing', (fields, message) => {
  expect(missingSignUpFieldsMessage(fields)).toMatch(message)
})
