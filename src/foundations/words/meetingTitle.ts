import { firstName } from './peopleWords'

/** The longest context, in characters as people count them, that still reads as a title. */
export const TITLE_CONTEXT_MAX = 40

type TitledMeeting = { title?: string | null; context?: string | null }

/** "Conversation" alone means that nothing at all is known of the meeting. */
export function meetingTitle(
  meeting: TitledMeeting,
  people: readonly { displayName: string }[],
): string {
  const title = meeting.title?.trim()
  if (title) return title
  const names = joinNames(people.map((person) => firstName(person.displayName)).filter(Boolean))
  const lead = contextForTitle(meeting) ?? 'Conversation'
  return names ? `${lead} with ${names}` : lead
}

/** The context already stands in the title, so it need not be shown beside it. */
export const titleCarriesContext = (meeting: TitledMeeting): boolean =>
  !meeting.title?.trim() && contextForTitle(meeting) !== null

function contextForTitle({ context }: TitledMeeting): string | null {
  const line = context?.trim()
  const fits = line && !/[\r\n]/.test(line) && [...line].length <= TITLE_CONTEXT_MAX
  return fits ? line : null
}

const joinNames = (names: readonly string[]) =>
  names.length < 2 ? (names[0] ?? '') : `${names.slice(0, -1).join(', ')} and ${names.at(-1)}`
