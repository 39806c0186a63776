import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { foldForSearch } from '@/foundations/words/foldForSearch'
import { meetingTitle } from '@/foundations/words/meetingTitle'

export const searchWords = (query: string): string[] =>
  foldForSearch(query).split(/\s+/).filter(Boolean)

/** Every word has to occur somewhere. */
export function meetingMatches(meeting: MeetingListItem, words: readonly string[]): boolean {
  return words.length === 0 || words.every((word) => searchedText(meeting).includes(word))
}

export function searchMeetings(
  meetings: readonly MeetingListItem[],
  query: string,
): readonly MeetingListItem[] {
  const words = searchWords(query)
  return words.length === 0
    ? meetings
    : meetings.filter((meeting) => meetingMatches(meeting, words))
}

// Folding is the slow part of a search, and each keystroke looks at every meeting again.
const foldedTexts = new WeakMap<MeetingListItem, string>()

function searchedText(meeting: MeetingListItem): string {
  const known = foldedTexts.get(meeting)
  if (known !== undefined) return known
  const { summaryLine, context, people } = meeting
  const fields = [
    meetingTitle(meeting, people),
    summaryLine,
    context,
    ...people.flatMap(({ displayName, company }) => [displayName, company]),
  ]
  const folded = foldForSearch(fields.map((field) => field ?? '').join(' \n '))
  foldedTexts.set(meeting, folded)
  return folded
}
