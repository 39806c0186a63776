import { describeError } from './errorTexts'
import { OrvoApiError } from './orvoApiError'

/** The failure of a write that is not even tried, for want of a connection. Only the log hears of it. */
export function notSent(label: string): OrvoApiError {
  const error = new OrvoApiError('network', `No connection: ${label} was not sent`)
  console.warn(`[api] ${describeError(error)}`)
  return error
}
