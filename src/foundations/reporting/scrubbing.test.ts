import { redactFields, scrubString } from './scrubbing'

const ID = '0b9c1a52-7d3e-4f60-8a11-2c3d4e5f6a7b'
const SECRET = 'aB3dE6gH9jK2mN5pQ8sT1vW4yZ7bC0eF'

test.each([
  ['GET https://api.example/v1?key=jane@x.io failed', 'GET [url] failed'],
  ['see "orvo://meeting/12" now', 'see "[url]" now'],
  ['token eyJhbGciOi.eyJzdWIi.c2ln-_x end', 'token [jwt] end'],
  ['Authorization: bearer  abc.DEF/12=', 'Authorization: Bearer [redacted]'],
  ['Bearer eyJhbGciOi.eyJzdWIi.c2ln', 'Bearer [jwt]'],
  ['mail Jane.Doe+orvo@mail.example.co.uk, please', 'mail [email], please'],
  [`meeting ${ID} not found`, `meeting ${ID} not found`],
  [`${ID}/${SECRET}`, `${ID}[secret]`],
  // An id inside a longer run is part of a secret, not one of our ids.
  [`key x${ID}`, 'key [secret]'],
  [`key ${SECRET}== used`, 'key [secret] used'],
  ['at src/foundations/reporting/scrubbing/text', 'at src/foundations/reporting/scrubbing/text'],
  [`at ${'a'.repeat(40)}`, 'at [secret]'],
  [`at ${'g'.repeat(40)}`, `at ${'g'.repeat(40)}`],
  ['call +61 (412) 345-678 or 0412345678', 'call [phone] or [phone]'],
  ['1 2 3 4 5 6 7', '[phone]'],
  ['123456 people', '123456 people'],
  ['due 2026-03-01 10:30', 'due 2026-03-01 10:30'],
  ['due 2026-03-01 0412 345 678', 'due 2026-03-01 [phone]'],
  ['word '.repeat(120), `${'word '.repeat(120).slice(0, 499)}…`],
])('%s', (text, scrubbed) => {
  expect(scrubString(text)).toBe(scrubbed)
})

test('log fields keep known names and harmless values', () => {
  expect(
    redactFields({
      userId: 'user_123456789012345678901234567890ab',
      meetingId: '0412345678',
      status: 503,
      uploadMs: Infinity,
      age: 41,
      isVerified: true,
      isRich: true,
      reason: 'mail jane@example.com',
      title: 'Lunch with Jane',
      provider: { name: 'Jane' },
      model: null,
      count: 12n,
      route: undefined,
    }),
  ).toEqual({
    userId: 'user_123456789012345678901234567890ab',
    meetingId: '[phone]',
    status: 503,
    uploadMs: null,
    age: '[redacted]',
    isVerified: true,
    isRich: '[redacted]',
    reason: 'mail [email]',
    title: '[redacted]',
    provider: '[redacted]',
    model: null,
    count: '12',
  })
})
