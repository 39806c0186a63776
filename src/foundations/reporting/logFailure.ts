import { describeError } from '@/foundations/errors/errorTexts'

import { captureException, isExpectedError, type ReportOptions } from './reporting'

/**
 * What becomes of a failure that nobody above handles: a line in the log, such as "[timezone] sync
 * failed", and a report unless users cause or mend it themselves.
 */
export function logFailure(
  line: string,
  error: unknown,
  code: string,
  options?: ReportOptions,
): void {
  console.warn(`${line}: ${describeError(error)}`)
  if (!isExpectedError(error)) captureException(error, code, options)
}
