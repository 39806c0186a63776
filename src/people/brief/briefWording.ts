import type { Brief, BriefFact, BriefPromise } from '@/foundations/api/meetingRecords'
import { calendarDateInZone, relativeDayInZone, shortDate } from '@/foundations/time/calendarDates'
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
