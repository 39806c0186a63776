import { describeError } from '@/foundations/errors/errorTexts'

/** Log lines never hold what was said, nor the names of people and files. */
export const warn = (message: string, error: unknown): void =>
  console.warn(`[recording] ${message}: ${describeError(error)}`)
