import type { PersonListItem } from '@/foundations/api/meetingRecords'

import { readDay } from './readDay'

export type Tone = 'bad' | 'warn' | 'orvo' | 'brand' | 'neutral'
export type Chip = { label: string; tone: Tone }

export function reminderChip(dueAt: string, zone: string, now: Date): Chip {
  const due = new Date(dueAt)
  if (Number.isNaN(due.getTime())) {
    console.warn(`[people] reminder dueAt is not an instant: "${dueAt}"`)
    return { label: 'reminder', tone: 'warn' }
  }
  if (due < now) return { label: 'overdue', tone: 'bad' }
  return { label: readDay('reminder dueAt', due, zone, now) ?? 'reminder', tone: 'warn' }
}

/** The one thing to do next about a person. */
export function dueChip(
  person: Pick<PersonListItem, 'followupStatus' | 'nextReminder'>,
  zone: string,
  now: Date,
): Chip | null {
  if (person.followupStatus === 'ready') return { label: 'follow up', tone: 'bad' }
  if (person.nextReminder) return reminderChip(person.nextReminder.dueAt, zone, now)
  if (person.followupStatus === 'sent') return { label: 'sent', tone: 'orvo' }
  if (person.followupStatus === 'failed') return { label: 'check recap', tone: 'warn' }
  return null
}
