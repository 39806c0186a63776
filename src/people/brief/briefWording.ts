import type { Brief, BriefFact, BriefPromise } from '@/foundations/api/meetingRecords'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'
import { calendarDateInZone, relativeDayInZone, shortDate } from '@/foundations/time/calendarDates'
import { whenToTryAgain } from '@/foundations/time/lengths'
import { firstName } from '@/foundations/words/peopleWords'
import { owesYouLabel, promiseDue, promiseText, YOU_OWE } from '@/foundations/words/promiseWords'

export const BRIEF_HEADING = 'Brief'

export const BRIEF_FACT_GROUPS = [
  { key: 'needs', label: 'Needs' },
  { key: 'offers', label: 'Offers' },
  { key: 'comingUp', label: 'Coming up' },
] as const

export type BriefNextStep = { text: string; dueAt: string }

/** That two people met says nothing yet; a brief begins with what came of it. */
export const briefHasContent = (brief: Brief | null | undefined): brief is Brief =>
  Boolean(brief) &&
  (Boolean(brief!.lastMeeting?.summary?.trim()) ||
    [brief!.myPromises, brief!.theirPromises, brief!.needs, brief!.offers, brief!.comingUp].some(
      ({ length }) => length > 0,
    ))

export function lastMetLine(
  { at, title }: Pick<NonNullable<Brief['lastMeeting']>, 'at' | 'title'>,
  zone: string,
  now: Date,
): string {
  const day = `Last met ${relativeDayInZone(at, zone, now)}`
  return title?.trim() ? `${day} · ${title.trim()}` : day
}

/** Something due earlier today is not overdue yet. */
export function briefNextStepLine(
  { text, dueAt }: BriefNextStep,
  zone: string,
  now: Date,
): { line: string; overdue: boolean } {
  const overdue = calendarDateInZone(dueAt, zone) < calendarDateInZone(now, zone)
  const day = relativeDayInZone(dueAt, zone, now)
  return { line: `${text.trim()} · ${overdue ? 'overdue since' : 'due'} ${day}`, overdue }
}

export const briefPromiseLine = ({ text, due }: BriefPromise, today: string): string =>
  due ? `${promiseText(text)} · ${promiseDue(due, today)}` : promiseText(text)

export const briefFactLine = ({ text, date }: BriefFact, today: string): string =>
  date ? `${text} · ${shortDate(date, today)}` : text

/** The first thing worth knowing. */
export function briefOneLine(brief: Brief, today: string, personName: string): string {
  const summary = brief.lastMeeting?.summary?.trim()
  if (summary) return summary
  const [mine] = brief.myPromises
  if (mine) return `${YOU_OWE}: ${briefPromiseLine(mine, today)}`
  const [theirs] = brief.theirPromises
  if (theirs) return `${owesYouLabel(personName)}: ${briefPromiseLine(theirs, today)}`
  for (const { key, label } of BRIEF_FACT_GROUPS) {
    const [fact] = brief[key]
    if (fact) return `${label}: ${briefFactLine(fact, today)}`
  }
  return ''
}

export const KEEP_WARM_BUTTON = 'Draft a note'
export const KEEP_WARM_AGAIN = 'Write again'
export const KEEP_WARM_NOTE =
  'A short hello with no ask, written from your last conversation and what you confirmed. Nothing is sent until you send it.'
export const KEEP_WARM_SLOW = 'This can take up to a minute.'
export const KEEP_WARM_PERMISSION =
  'Orvo needs your permission for AI processing to write this note.'

export const keepWarmTitle = (name: string) => `A note to ${firstName(name)}`
export const keepWarmWriting = (name: string) => `Writing a note to ${firstName(name)}…`
export const keepWarmNothing = (name: string) =>
  `Not enough to write from yet. Confirm a few things Orvo noticed about ${firstName(name)}, or record a conversation with them.`

export function keepWarmRateLimited(failure: unknown): string {
  const retryAfterMs = isOrvoApiError(failure) ? failure.retryAfterMs : null
  const when = retryAfterMs === null ? 'tomorrow' : whenToTryAgain(retryAfterMs)
  return `You have drafted a lot of notes today. Try again ${when}.`
}
