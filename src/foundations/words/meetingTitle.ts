import { firstName } from './peopleWords'

/** The longest context, in characters as people count them, that still reads as a title. */
export const TITLE_CONTEXT_MAX = 40

/** "Conversation" alone means that nothing at all is known of the meeting. */
export function meetingTitle(
  meeting: { title?: string | null; context?: string | null },
  people: readonly { displayName: string }[],
): string {
  const title = meeting.title?.trim()
  if (title) return title
  const context = meeting.context?.trim()
  const names = joinNames(people.map((person) => firstName(person.displayName)).filter(Boolean))
  const lead = context && fitsInTitle(context) ? context : 'Conversation'
  return names ? `${lead} with ${names}` : lead
}

const fitsInTitle = (context: string) =>
  !/[\r\n]/.test(context) && [...context].length <= TITLE_CONTEXT_MAX

const joinNames = (names: readonly string[]) =>
  names.length < 2 ? (names[0] ?? '') : `${names.slice(0, -1).join(', ')} and ${names.at(-1)}`
