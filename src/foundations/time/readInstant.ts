import { describeError } from '@/foundations/errors/errorTexts'

const logged = new Set<string>()

/**
 * What is read from an instant of a record, or null when it cannot be read: one bad time may cost its
 * own words, never the screen. Screens draw often, so each is logged once. `what` begins the line,
 * such as "[recap] meeting time".
 */
export function readInstant<Value>(what: string, read: () => Value): Value | null {
  try {
    return read()
  } catch (error) {
    const line = `${what} is not a usable instant: ${describeError(error)}`
    if (!logged.has(line)) console.warn(line)
    logged.add(line)
    return null
  }
}
