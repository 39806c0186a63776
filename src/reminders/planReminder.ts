import { Platform } from 'react-native'

import type { ReminderSource } from '@/foundations/api/meetingRecords'
import {
  addDaysToDate,
  calendarDateInZone,
  isIsoDate,
  nextStepDueAt,
  relativeDayInZone,
} from '@/foundations/time/calendarDates'

/** When a next step names no day that is still to come. */
export const DEFAULT_REMINDER_DAYS = 3
export const REMINDER_TEXT_MAX = 280

export type ReminderPlan = {
  text: string
  /** 09:00 on `dueDate` where the account lives. */
  dueAt: string
  dueDate: string
  source: Extract<ReminderSource, 'next_step'>
  /** The day is the next step's own. */
  fromNextStep: boolean
  /** Such as "tomorrow". */
  dayLabel: string
}

type ReminderWish = {
  nextStep: { text: string; dueDate: string | null } | null
  personName: string
  zone: string
  now: Date
}

/** The reminder that a conversation's next step asks for. */
export function planReminder({ nextStep, personName, zone, now }: ReminderWish): ReminderPlan {
  const today = calendarDateInZone(now, zone)
  const wanted = nextStep?.dueDate
  const fromNextStep = Boolean(wanted && isCalendarDate(wanted) && wanted >= today)

  let dueDate = fromNextStep ? wanted! : addDaysToDate(today, DEFAULT_REMINDER_DAYS)
  // Nine o'clock has passed: the next morning is the first that can ring.
  if (Date.parse(nextStepDueAt(dueDate, zone)) <= now.getTime()) dueDate = addDaysToDate(dueDate, 1)
  const dueAt = nextStepDueAt(dueDate, zone)

  return {
    text: truncateReminderText(nextStep?.text.trim() || followUpWith(personName.trim())),
    dueAt,
    dueDate,
    source: 'next_step',
    fromNextStep,
    dayLabel: relativeDayInZone(dueAt, zone, now),
  }
}

const followUpWith = (name: string) => (name ? `Follow up with ${name}` : 'Follow up')

/** Whether the text names a day that exists. */
export const isCalendarDate = isIsoDate

export function truncateReminderText(text: string, max: number = REMINDER_TEXT_MAX): string {
  if (text.length <= max) return text
  // Half an emoji would be shown as a box.
  const kept = text.slice(0, max - 1).replace(/[\uD800-\uDBFF]$/, '')
  return `${kept.trimEnd()}…`
}

/** What stands where "Remind me" stood. A browser rings nothing, so there it names who will. */
export function reminderSetLabel(dayLabel: string | null, platform: string = Platform.OS): string {
  const label = dayLabel ? `Reminder set · ${dayLabel}` : 'Reminder set'
  return platform === 'web' ? `${label}. Orvo on your iPhone will remind you.` : label
}
