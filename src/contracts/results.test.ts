import { brandId, nextId, parseId, parseIds } from './identifiers'
import { combine, DomainError, err, InvariantError, mergeFailures, ok } from './results'

const UUID = '0f0e0d0c-1a2b-4c3d-8e4f-5a6b7c8d9e0f'

describe('errors', () => {
  test('never come without a message', () => {
    expect(new DomainError('not_found', '  ')).toMatchObject({
      message: 'Domain rule failed: not_found',
      details: [],
    })
    expect(new InvariantError(' ').message).toBe('Domain invariant violated.')
  })

  test('keep their details when the list they came from changes', () => {
    const details = [{ path: 'email', reason: 'must not be empty' }]
    const error = DomainError.validation(details)
    details.pop()
    expect(error.details).toEqual([{ path: 'email', reason: 'must not be empty' }])
  })
})

describe('combining results', () => {
  const email = err(DomainError.field('email', 'must not be empty'))
  const phone = err(DomainError.field('phone', 'must not be empty'))

  test('gives every value under its name', () => {
    expect(combine({ name: ok('Ana'), age: ok(3) })).toEqual(ok({ name: 'Ana', age: 3 }))
  })

  test('names every refused field in one failure', () => {
    const result = combine({ email, name: ok('Ana'), phone })
    expect(result).toMatchObject({
      error: {
        code: 'validation_failed',
        message: 'Validation failed: email, phone.',
        details: [{ path: 'email' }, { path: 'phone' }],
      },
    })
  })

  test('keeps a lone failure, and lets a conflict speak before refused fields', () => {
    const conflict = err(new DomainError('conflict', 'Taken.'))
    expect(combine({ email, name: ok('Ana') })).toEqual(email)
    const result = combine({ email, conflict, phone })
    expect(result.ok || result.error).toBe(conflict.error)
    expect(mergeFailures([]).error.message).toBe('Validation failed: .')
  })
})

describe('ids', () => {
  test('are read in any case and with blanks around them', () => {
    expect(parseId('PersonId', ` ${UUID.toUpperCase()} `)).toEqual(ok(UUID))
    expect(parseId('PersonId', UUID.slice(1))).toMatchObject({
      error: { details: [{ path: 'id', reason: 'must be a UUID (PersonId)' }] },
    })
  })

  test('are refused together, each with its position', () => {
    expect(parseIds('PersonId', ['a', UUID, 'b'], 'personIds')).toMatchObject({
      error: {
        message: 'Validation failed.',
        details: [{ path: 'personIds.0' }, { path: 'personIds.2' }],
      },
    })
  })

  test('that a caller vouches for must be ids', () => {
    expect(() => brandId('CardId', `${UUID} `)).toThrow('Expected a UUID for CardId.')
    expect(() => nextId({ uuid: () => 'prm_1' }, 'PromiseId')).toThrow(InvariantError)
  })
})
