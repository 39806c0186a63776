import {
  authErrorField,
  authErrorMessage,
  describeAuthError,
  GENERIC_AUTH_MESSAGE,
  OrvoAuthError,
} from './authErrors'

const refusal = (entry: object, more: object = {}) =>
  Object.assign(new Error('refused'), { clerkError: true, errors: [entry], ...more })

test.each([
  ['the long message', refusal({ longMessage: ' Wrong. ', message: 'No' }), 'Wrong.'],
  ['the short one', refusal({ longMessage: ' ', message: ' No. ' }), 'No.'],
  ['a general one', refusal({ code: 'x' }), GENERIC_AUTH_MESSAGE],
  ['a general one', refusal({}, { errors: [] }), GENERIC_AUTH_MESSAGE],
  ['a general one', new OrvoAuthError('sign-in stopped'), GENERIC_AUTH_MESSAGE],
  ['a general one', null, GENERIC_AUTH_MESSAGE],
  [
    'how long to wait',
    refusal({ code: 'too_many_requests', message: 'Too many.' }, { retryAfter: 30 }),
    'Too many. Try again in 30 seconds.',
  ],
  [
    'no waiting time that is none',
    refusal({ code: 'too_many_requests', message: 'Too many.' }, { retryAfter: 0 }),
    'Too many.',
  ],
])('people read %s (%#)', (_what, thrown, sentence) => {
  expect(authErrorMessage(thrown)).toBe(sentence)
})

test.each([
  ['form_password_pwned', 'email_address', 'password'],
  ['form_identifier_exists', 'password', 'email'],
  ['form_identifier_not_found', undefined, 'email'],
  ['form_code_incorrect', undefined, 'code'],
  ['verification_expired', undefined, 'code'],
  ['form_param_missing', 'identifier', 'email'],
  ['form_param_missing', 'last_name', 'last_name'],
  ['form_param_format_invalid', 'password', 'password'],
  ['form_param_format_invalid', 'other', 'email'],
  ['session_exists', undefined, null],
])('a refusal "%s" of parameter %s belongs to the field %s', (code, paramName, field) => {
  expect(authErrorField(refusal({ code, meta: { paramName } }))).toBe(field)
})

test('the log hides every address', () => {
  const thrown = refusal({ code: 'taken' })
  thrown.message = 'ada@b.co and <bob+x@mail.b.co> (eve@b.co): see "x@y.z", not ada@b.co.'
  expect(describeAuthError(thrown)).toBe(
    'Error: [email] and <[email]> ([email]): see "[email]", not [email] (code taken)',
  )
})
