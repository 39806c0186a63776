import type { NextStepItem } from '@/foundations/api/meetingRecords'
import {
  addDaysToDate,
  calendarDateInZone,
  relativeDate,
  timeInZone,
} from '@/foundations/time/calendarDates'

import { firstName } from './peopleWords'

export type NextStepChoice = '1w' | '2w' | '1m'

/** Where a next step was agreed; null when it was made by hand. */
export function nextStepSource(
  step: Pick<NextStepItem, 'meetingId' | 'person' | 'brief'>,
): string | null {
  if (!step.meetingId) return null
  const lastMeeting = step.brief?.lastMeeting
  const title = lastMeeting?.meetingId === step.meetingId ? lastMeeting.title?.trim() : ''
  if (title) return `From ${title}`
  return step.person
    ? `From your conversation with ${step.person.displayName}`
    : 'From your conversation'
}

export function nextStepDue(step: Pick<NextStepItem, 'dueAt'>, zone: string, now: Date): string {
  const dueDate = calendarDateInZone(step.dueAt, zone)
  const today = calendarDateInZone(now, zone)
  return dueDate < today
    ? `Overdue · ${relativeDate(dueDate, today)}`
    : `Due today · ${timeInZone(step.dueAt, zone)}`
}

/** The date a choice stands for. A month from the 31st ends with the shorter month. */
export function nextStepDate(choice: NextStepChoice, from: string): string {
  if (choice === '1w') return addDaysToDate(from, 7)
  if (choice === '2w') return addDaysToDate(from, 14)
  const [year = NaN, month = NaN, day = NaN] = from.split('-').map(Number)
  // Date.UTC counts months from 0, so `month` is already the next one.
  const lastDay = new Date(Date.UTC(year, month + 1, 0)).getUTCDate()
  return new Date(Date.UTC(year, month, Math.min(day, lastDay))).toISOString().slice(0, 10)
}

export const defaultNextStepText = (personName: string): string =>
  `Catch up with ${firstName(personName)}`
