import { readInstant } from '@/foundations/time/readInstant'

/** What `read` makes of a meeting's time: one that cannot be read is left out of the text. */
export const readMeetingTime = (
  instant: string,
  read: (instant: string) => string,
): string | null => readInstant('[meetings] a meeting time', () => read(instant))
