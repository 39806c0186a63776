import { EMPTY_PERSON, type PersonForm, validatePersonForm } from './personForm'

const check = (form: Partial<PersonForm>, region: string | null = null) =>
  validatePersonForm({ ...EMPTY_PERSON, displayName: 'Ann', ...form }, region)

test('the details are sent tidied, and only those there are', () => {
  expect(check({ displayName: ' Ann \n\t Lee ' })).toEqual({
    ok: true,
    input: { displayName: 'Ann Lee' },
  })
  expect(
    check({
      email: ' Ann@Example.COM ',
      phone: '0060 12-345 6789',
      linkedinUrl: 'ann-lee',
      notes: ' met at\nthe fair ',
    }),
  ).toEqual({
    ok: true,
    input: {
      displayName: 'Ann',
      email: 'ann@example.com',
      phone: '+60123456789',
      linkedinUrl: 'https://www.linkedin.com/in/ann-lee',
      notes: 'met at\nthe fair',
    },
  })
})

test('every field says for itself what is wrong', () => {
  expect(
    check({
      displayName: ' ',
      company: 'x'.repeat(121),
      email: 'ann@',
      phone: '12 CALL ME',
      linkedinUrl: 'https://example.com/ann',
      notes: 'x'.repeat(2001),
    }),
  ).toEqual({
    ok: false,
    errors: {
      displayName: 'Add their name.',
      company: 'Use at most 120 characters.',
      email: 'Enter an email address like name@example.com.',
      phone: expect.stringContaining('Use digits only.'),
      linkedinUrl: 'Enter their LinkedIn username, or paste their LinkedIn link.',
      notes: 'Use at most 2000 characters.',
    },
  })
})

test.each([
  ['as dialled at home', '(012) 345 6789', 'MY', '+60123456789'],
  ['without a known region', '(012) 345 6789', null, null],
  ['that the region does not have', '012', 'MY', null],
  ['with a plus is never read as a local one', '+012 345 6789', 'MY', null],
])('a number %s', (_what, phone, region, saved) => {
  const result = check({ phone }, region)
  expect(result.ok ? result.input.phone : null).toBe(saved)
})
