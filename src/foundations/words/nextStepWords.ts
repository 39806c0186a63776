import type { NextStepItem } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import {
  addDaysToDate,
  calendarDateInZone,
  dateLabel,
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

/** The day something is due, such as "Fri 18 Dec"; a text that is no date stands as it is. */
export function describeDueDate(date: string, today: string): string {
  try {
    return dateLabel(date, today)
  } catch (error) {
    console.warn(`[recap] bad due date: ${describeError(error)}`)
    return date
  }
}

/** A recap's next step on one line. */
export function describeNextStep(
  step: { text: string; dueDate?: string | null } | null,
  today: string,
): string | null {
  if (!step) return null
  const text = step.text.trim()
  return step.dueDate ? `${text} · ${describeDueDate(step.dueDate, today)}` : text
}
