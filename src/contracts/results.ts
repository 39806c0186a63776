/** The outcome of a rule that can refuse its input. */
export type Result<Value, Failure = DomainError> =
  { readonly ok: true; readonly value: Value } | { readonly ok: false; readonly error: Failure }

/** One input field that was refused, and why. */
export type FieldProblem = { readonly path: string; readonly reason: string }

export const DOMAIN_ERROR_CODES = [
  'forbidden',
  'account_deletion_pending',
  'not_found',
  'conflict',
  'invalid_state',
  'version_conflict',
  'handle_taken',
  'payload_too_large',
  'unsupported_media_type',
  'validation_failed',
  'handle_reserved',
  'upload_mismatch',
] as const
export type DomainErrorCode = (typeof DOMAIN_ERROR_CODES)[number]

/** A rule refused what it was given. Returned inside a `Result`, never thrown by a rule. */
export class DomainError extends Error {
  override readonly name = 'DomainError'
  readonly code: DomainErrorCode
  readonly details: readonly FieldProblem[]

  constructor(code: DomainErrorCode, message: string, details: readonly FieldProblem[] = []) {
    super(message.trim() || `Domain rule failed: ${code}`)
    this.code = code
    this.details = Object.freeze(details.map((detail) => Object.freeze({ ...detail })))
  }

  static validation(details: readonly FieldProblem[] = [], message = 'Validation failed.') {
    return new DomainError('validation_failed', message, details)
  }

  static field(path: string, reason: string) {
    return DomainError.validation([{ path, reason }], `Validation failed: ${path} ${reason}.`)
  }

  static notFound(what: string) {
    return new DomainError('not_found', `${what} not found.`)
  }

  static invalidState(message: string) {
    return new DomainError('invalid_state', message)
  }
}

/** A caller broke a precondition: a mistake in the program, not in what a person typed. */
export class InvariantError extends Error {
  override readonly name = 'InvariantError'

  constructor(message: string) {
    super(message.trim() || 'Domain invariant violated.')
  }
}

type Success<Value> = Extract<Result<Value>, { ok: true }>
type Failed = Extract<Result<never>, { ok: false }>

export const ok = <Value>(value: Value): Success<Value> => Object.freeze({ ok: true, value })
export const err = (error: DomainError): Failed => Object.freeze({ ok: false, error })

export const isOk = <Value>(result: Result<Value>): result is Success<Value> => result.ok
export const isErr = <Value>(result: Result<Value>): result is Failed => !result.ok

export const fail = (
  code: DomainErrorCode,
  message: string,
  details?: readonly FieldProblem[],
): Failed => err(new DomainError(code, message, details))

export const failField = (path: string, reason: string): Failed =>
  err(DomainError.field(path, reason))

export const mapResult = <From, To>(
  result: Result<From>,
  change: (value: From) => To,
): Result<To> => (result.ok ? ok(change(result.value)) : result)

export const andThen = <From, To>(
  result: Result<From>,
  next: (value: From) => Result<To>,
): Result<To> => (result.ok ? next(result.value) : result)

/** Several failures told as one. Anything worse than a refused field speaks alone. */
export function mergeFailures(failures: readonly DomainError[]): Failed {
  const worse = failures.find((failure) => failure.code !== 'validation_failed')
  if (worse) return err(worse)
  const [first, ...others] = failures
  if (first && others.length === 0) return err(first)
  const details = failures.flatMap((failure) => failure.details)
  const paths = details.map((detail) => detail.path).join(', ')
  return err(DomainError.validation(details, `Validation failed: ${paths}.`))
}

/** The values of all results under their names, or one failure that names every refused field. */
export function combine<Values extends object>(results: {
  readonly [Name in keyof Values]: Result<Values[Name]>
}): Result<Values> {
  const values: [string, unknown][] = []
  const failures: DomainError[] = []
  for (const [name, result] of Object.entries<Result<unknown>>(results)) {
    if (result.ok) values.push([name, result.value])
    else failures.push(result.error)
  }
  return failures.length > 0 ? mergeFailures(failures) : ok(Object.fromEntries(values) as Values)
}
