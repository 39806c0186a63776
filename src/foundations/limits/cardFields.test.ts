import {
  cleanSingleLine,
  E164_PATTERN,
  HANDLE_INPUT_PATTERN,
  hasPunycodeHost,
  isReservedHandle,
  isValidEmail,
  isValidLinkedInUrl,
  isValidWebsiteUrl,
} from './cardFields'

const rules: [string, (text: string) => boolean, accepted: string[], refused: string[]][] = [
  [
    'handle',
    (text) => HANDLE_INPUT_PATTERN.test(text),
    ['a-b', 'Jane', 'a'.repeat(30)],
    ['ab', 'a'.repeat(31), '-ab', 'ab-', 'a--b', 'a_b'],
  ],
  ['reserved handle', isReservedHandle, ['Admin', ' www ', 'orvo', 'sign-in'], ['admins', '']],
  [
    'phone number',
    (text) => E164_PATTERN.test(text),
    ['+1234567', '+123456789012345'],
    ['+123456', '+1234567890123456', '+0123456789', '+61 412 345', '61412345678'],
  ],
  [
    'web address',
    isValidWebsiteUrl,
    [
      'https://orvo.example',
      'HTTP://WWW.Orvo.Example/a?b#c',
      'https://a.example:0',
      'https://a.example:65535/',
      'http://192.168.0.1',
      `https://a.example/${'x'.repeat(2030)}`,
    ],
    [
      '',
      'https://localhost',
      'https://-a.example',
      'https://a-.example',
      'https://a_b.example',
      'https://a..example',
      'https://a.example.',
      'https://jane@a.example',
      'https://a.example/x y',
      'https://a.example:65536',
      'ftp://a.example',
      'https://1.2.3',
      'https://1.2.3.256',
      'https://01.2.3.4',
      'https://a.b.c.0x1f',
      'https://XN--80ak6aa92e.example',
      `https://a.example/${'x'.repeat(2031)}`,
    ],
  ],
  [
    'LinkedIn address',
    isValidLinkedInUrl,
    ['https://www.linkedin.com/in/jane', 'https://linkedin.com', 'https://au.linkedin.com?x'],
    [
      'http://linkedin.com/in/jane',
      'https://LinkedIn.com/in/jane',
      'https://linkedin.com:443/in/jane',
      'https://notlinkedin.com/in/jane',
      'https://linkedin.com.evil.example/in/jane',
    ],
  ],
  [
    'e-mail address',
    isValidEmail,
    ["Jane.O'Neil+x@Mail.Example", `${'a'.repeat(64)}@a.example`],
    [
      'jane',
      'a@b@c.example',
      'jane.@a.example',
      "jane'@a.example",
      '.jane@a.example',
      'ja..ne@a.example',
      'jane@a-.example',
      'jane@a.12',
      'jane@a.b',
      'jane@example',
      'jané@a.example',
      `${'a'.repeat(65)}@a.example`,
      `a@${'a.'.repeat(124)}examp`,
    ],
  ],
]

test.each(rules)('%s', (_what, isValid, accepted, refused) => {
  expect(accepted.filter((text) => !isValid(text))).toEqual([])
  expect(refused.filter((text) => isValid(text))).toEqual([])
})

test('a punycode address is told apart even when it is not acceptable otherwise', () => {
  expect(hasPunycodeHost(' https://www.Xn--80ak6aa92e.example ')).toBe(true)
  expect(hasPunycodeHost('https://www.example/xn--a')).toBe(false)
  expect(hasPunycodeHost('xn--a.example')).toBe(false)
})

test('pasted text becomes one line', () => {
  expect(cleanSingleLine('  Jane \r\n\t Doe\u0000, 2  spaces\u007f ')).toBe('Jane Doe, 2  spaces')
})
