import type { Result } from '../results'
import { EmailAddress, HttpUrl, LinkedInUrl } from './addresses'
import { capCombiningRuns, combiningExcess } from './combiningMarks'
import { FollowupChannel } from './enums'
import { E164Phone } from './phone'
import { BoundedText, cleanText, parseNullable } from './text'

/** The value, or the reason of the refusal. */
const outcome = (result: Result<unknown>) =>
  result.ok ? result.value : result.error.details[0]?.reason

test.each([
  ['00 60 (12) 345-6789', '+60123456789'],
  [' +49.30.1234567 ', '+49301234567'],
  ['', 'must not be empty'],
  ['012 345 6789', 'must include the country code (+ or 00)'],
  ['60+123456789', 'may contain + only at the start'],
  ['++60123456789', 'may contain + only at the start'],
  ['+60 12 CALL', 'may contain only digits, spaces, dashes, dots, parentheses and a leading +'],
  ['+0123456789', 'must be an E.164 number: country code and 7 to 15 digits'],
])('phone %j gives %j', (raw, expected) => {
  expect(outcome(E164Phone.parse(raw))).toBe(expected)
})

const PLAIN_ADDRESS = "must be a plain address (letters, digits, . _ ' + - before the @)"
const DOTTED_DOMAIN = 'must have a dotted domain after the @'
test.each([
  [' Ana.Lopez+Work@Example.COM ', 'ana.lopez+work@example.com'],
  ['  ', 'must not be empty'],
  [`${'a'.repeat(250)}@b.co`, 'must be at most 254 characters'],
  ['ana@home@example.com', 'must contain exactly one @'],
  ['ana', 'must contain exactly one @'],
  ['@example.com', 'must have a name before the @'],
  ['ana..lopez@example.com', 'has an invalid name before the @'],
  [`${'a'.repeat(65)}@example.com`, 'has an invalid name before the @'],
  ['ana@example', DOTTED_DOMAIN],
  ['ana@example..com', DOTTED_DOMAIN],
  ['ana@example-.com', DOTTED_DOMAIN],
  ['ana@example.12', 'must end in a valid top-level domain'],
  ['ana@пример.рф', PLAIN_ADDRESS],
  ["ana'@example.com", PLAIN_ADDRESS],
])('email %j gives %j', (raw, expected) => {
  expect(outcome(EmailAddress.parse(raw))).toBe(expected)
})

const ABSOLUTE = 'must be an absolute http(s) URL without credentials'
test.each([
  [HttpUrl, 'HTTPS://Example.COM:443/Some/Path?Q=1', 'https://example.com:443/Some/Path?Q=1'],
  [HttpUrl, 'http://localhost:8081/x', 'http://localhost:8081/x'],
  [HttpUrl, 'https://ana@example.com', ABSOLUTE],
  [HttpUrl, 'javascript:alert(1)', ABSOLUTE],
  [HttpUrl, 'https://intranet/x', 'must have a valid host name'],
  [HttpUrl, 'https://example.com:70000', 'has an invalid port'],
  [LinkedInUrl, 'https://www.linkedin.com/in/Ana', 'https://www.linkedin.com/in/Ana'],
  [LinkedInUrl, 'http://linkedin.com/in/ana', 'must use https'],
  [LinkedInUrl, 'https://notlinkedin.com/in/ana', 'must be on linkedin.com'],
])('web address %#: %s', (kind, raw, expected) => {
  expect(outcome(kind.parse(raw))).toBe(expected)
})

describe('text', () => {
  test('is cleaned of control characters, and put on one line if asked', () => {
    const text = ' one\u0007\r\n\r\n two\tthree  four '
    expect(cleanText(text)).toBe('one\n\n two\tthree  four')
    expect(cleanText(text, true)).toBe('one two three  four')
  })

  test('is measured after cleaning', () => {
    const options = { path: 'role', max: 5, min: 3 }
    expect(outcome(BoundedText.parse(' \u0000 ', { ...options, min: 1 }))).toBe('must not be empty')
    expect(outcome(BoundedText.parse(' ab ', options))).toBe('must be at least 3 characters')
    expect(outcome(BoundedText.parse('abcdef', options))).toBe('must be at most 5 characters')
    expect(outcome(BoundedText.parseOptional('a', options))).toBe('a')
    expect(outcome(BoundedText.parseOptional(' \u0000', options))).toBeNull()
  })

  test.each([
    ['fits', 4, 'fits'],
    ['abcdef', 4, 'abc…'],
    ['ab cdef', 4, 'ab…'],
    ['ab😀cd', 4, 'ab…'],
    ['abc', 0, '…'],
  ])('%j shortened to %i reads %j', (text, max, shown) => {
    expect(BoundedText.truncate(text, max)).toBe(shown)
  })

  test('that is blank never reaches a rule that could refuse it', () => {
    expect(outcome(parseNullable(' ', E164Phone.parse))).toBeNull()
  })

  test('keeps at most eight marks on a letter', () => {
    const stacked = `a${'\u0301'.repeat(12)}b${'\u0301'.repeat(8)}`
    expect(capCombiningRuns(stacked)).toBe(`a${'\u0301'.repeat(8)}b${'\u0301'.repeat(8)}`)
    expect(combiningExcess(stacked)).toEqual([{ start: 9, end: 13 }])
  })
})

test('a choice is taken only as it is written', () => {
  expect(outcome(FollowupChannel.parse('email'))).toBe('email')
  expect(outcome(FollowupChannel.parse('Email'))).toBe('must be one of email, whatsapp')
})
