import type { OrvoApiError } from '@/foundations/errors/orvoApiError'

/** What an attempt was refused with. An attempt that succeeds fails the test. */
export function refusalOf(attempt: () => unknown): OrvoApiError {
  try {
    attempt()
  } catch (error) {
    return error as OrvoApiError
  }
  throw new Error('Nothing was refused')
}
