import { DAY_MS } from '@/contracts/time/spans'
import type { Person, QuietItem } from '@/foundations/api/meetingRecords'
import { calendarDateInZone, relativeDate } from '@/foundations/time/calendarDates'

/** How often to keep in touch, in days. */
export const RHYTHM_CHOICES = [30, 60, 90, 180, 365] as const

export function rhythmLabel(days: number): string {
  if (days === 30) return 'Monthly'
  if (days === 365) return 'Yearly'
  if (days % 30 === 0 && days < 365) return `Every ${days / 30} months`
  if (days === 7) return 'Every week'
  if (days % 7 === 0 && days < 60) return `Every ${days / 7} weeks`
  return `Every ${days} days`
}

export type Elapsed = { text: string; unit: 'days' | 'weeks' | 'months' | 'years' }

/** Roughly how long it is from one instant to another, for "3 weeks" and the like. */
export function elapsedWords(fromMs: number, toMs: number): Elapsed {
  const days = Math.max(0, Math.floor((toMs - fromMs) / DAY_MS))
  if (days < 14) return count(days, 'day')
  if (days < 60) return count(Math.floor(days / 7), 'week')
  if (days < 730) return count(Math.floor(days / 30.44), 'month')
  return count(Math.floor(days / 365.25), 'year')
}

const count = (number: number, word: 'day' | 'week' | 'month' | 'year'): Elapsed => ({
  text: `${number} ${word}${number === 1 ? '' : 's'}`,
  unit: `${word}s`,
})

/** Why somebody counts as gone quiet. */
export function quietReason(
  item: Pick<QuietItem, 'rhythmDays' | 'lastContactAt'>,
  now: Date,
): string {
  const rhythm = rhythmLabel(item.rhythmDays).toLowerCase()
  const lastContact = millisecondsOrNull(item.lastContactAt)
  if (lastContact === null) return `No contact yet · your rhythm is ${rhythm}`
  const { text, unit } = elapsedWords(lastContact, now.getTime())
  // "3 months · your rhythm is every 3" need not name the months twice.
  const shortRhythm = unit === 'months' ? rhythm.replace(/^(every \d+) months$/, '$1') : rhythm
  return `${text} · your rhythm is ${shortRhythm}`
}

export function keepInTouchValue(
  person: Pick<Person, 'rhythmDays' | 'rhythmDueAt'>,
  zone: string,
  now: Date,
): string {
  if (!person.rhythmDays) return 'Off'
  const rhythm = rhythmLabel(person.rhythmDays)
  const due = millisecondsOrNull(person.rhythmDueAt)
  if (due === null) return rhythm
  if (due > now.getTime()) {
    const dueDate = calendarDateInZone(new Date(due), zone)
    return `${rhythm} · next by ${relativeDate(dueDate, calendarDateInZone(now, zone))}`
  }
  const late = elapsedWords(due, now.getTime()).text
  return late === '0 days' ? `${rhythm} · due today` : `${rhythm} · ${late} late`
}

function millisecondsOrNull(instant: string | null): number | null {
  const milliseconds = instant ? Date.parse(instant) : NaN
  return Number.isNaN(milliseconds) ? null : milliseconds
}
