import type { Meeting } from '@/foundations/api/meetingRecords'
import { type Instant, relativeDayInZone, timeInZone } from '@/foundations/time/calendarDates'
import { readInstant } from '@/foundations/time/readInstant'
import { formatMeetingDuration, meetingSourceLabel } from '@/foundations/words/meetingWords'

import { languageName } from './languageName'

/** Such as "Call · Today, 14:05 · 32 min · English", of what is known. */
export function meetingMetaLine(
  meeting: Pick<Meeting, 'source' | 'startedAt' | 'durationSeconds' | 'language'>,
  zone: string,
  now: Instant,
): string {
  const { source, language } = meeting
  return [
    meetingSourceLabel(source),
    whenAndHowLong(meeting, zone, now),
    language && languageName(language),
  ]
    .filter(Boolean)
    .join(' · ')
}

/** Such as "Today, 14:05 · 32 min"; empty when neither is known. */
export const whenAndHowLong = (
  { startedAt, durationSeconds }: Pick<Meeting, 'startedAt' | 'durationSeconds'>,
  zone: string,
  now: Instant,
): string =>
  [startedAt && startOf(startedAt, zone, now), formatMeetingDuration(durationSeconds)]
    .filter(Boolean)
    .join(' · ')

const startOf = (startedAt: string, zone: string, now: Instant) =>
  readInstant('[meeting] startedAt', () => {
    const day = relativeDayInZone(startedAt, zone, now)
    return `${day[0]!.toUpperCase()}${day.slice(1)}, ${timeInZone(startedAt, zone)}`
  })
