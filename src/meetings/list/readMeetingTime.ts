import { describeError } from '@/foundations/errors/errorTexts'

const logged = new Set<string>()

/**
 * What `read` makes of a meeting's time. One that cannot be read is left out of the text and logged
 * once: a single bad record must not take a whole list down.
 */
export function readMeetingTime(instant: string, read: (instant: string) => string): string | null {
  try {
    return read(instant)
  } catch (error) {
    if (!logged.has(instant)) {
      logged.add(instant)
      console.warn(`[meetings] a meeting time is not a usable instant: ${describeError(error)}`)
    }
    return null
  }
}
