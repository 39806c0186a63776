import type { OpenPromiseItem, TodayPayload } from '@/foundations/api/meetingRecords'
import { daysBetweenDates } from '@/foundations/time/calendarDates'
import { firstName } from '@/foundations/words/peopleWords'
import { promiseOwnerName, promiseText } from '@/foundations/words/promiseWords'

const ITEMS_NAMED = 2

export function nudgeText(items: readonly string[]): string {
  const left = items.length - ITEMS_NAMED
  return [...items.slice(0, ITEMS_NAMED), ...(left > 0 ? [`${left} more`] : [])].join(' · ')
}

/** Everything that Today lists but the next steps: those ring by themselves. */
export const todayItems = (today: TodayPayload, date: string): string[] => [
  ...today.met.map(({ person }) => `${firstName(person.displayName)}: follow up`),
  ...today.promises.map((promise) => promiseItem(promise, date)),
  ...today.noNextStep.map(({ person }) => `${firstName(person.displayName)}: no next step yet`),
  ...today.quiet.map(keepInTouch),
]

/** What can be known now of a day to come: the promises that fall due, and on Mondays who matters most. */
export function laterItems(today: TodayPayload, date: string): string[] {
  const due = today.promises.filter(({ dueDate }) => {
    const days = dueDate ? daysBetweenDates(date, dueDate) : NaN
    return days === 0 || days === 1
  })
  const isMonday = new Date(`${date}T00:00:00Z`).getUTCDay() === 1
  const quiet = isMonday ? today.quiet.filter(({ person }) => person.priority) : []
  return [...due.map((promise) => promiseItem(promise, date)), ...quiet.map(keepInTouch)]
}

const keepInTouch = ({ person }: TodayPayload['quiet'][number]) =>
  `${firstName(person.displayName)}: keep in touch`

type NudgedPromise = Pick<OpenPromiseItem, 'text' | 'direction' | 'dueDate' | 'ownerName'> & {
  person: { displayName: string } | null
}

export function promiseItem(promise: NudgedPromise, date: string): string {
  const text = lowerStart(promiseText(promise.text))
  const due = dueWords(promise.dueDate, date)
  const isMine = promise.direction === 'mine'
  const name = firstName(
    promise.person?.displayName ?? (isMine ? '' : (promiseOwnerName(promise.ownerName) ?? '')),
  )
  if (!isMine) return `${text} from ${name || 'them'}${due}`
  return name ? `${name}: ${text}${due}` : `${text}${due}`
}

function dueWords(dueDate: string | null, date: string): string {
  if (!dueDate) return ''
  const days = daysBetweenDates(date, dueDate)
  if (days < 0) return ' overdue'
  return days === 0 ? ' due today' : days === 1 ? ' due tomorrow' : ''
}

/** "Send the deck" goes on inside a line; "API keys" and "I will call" keep their capital. */
const lowerStart = (text: string) =>
  /^.\p{Ll}/u.test(text) ? text.charAt(0).toLocaleLowerCase() + text.slice(1) : text
