import type { MeetingDetail, PromiseRecord } from '@/foundations/api/meetingRecords'
import type { QueryResult } from '@/foundations/queries/useOrvoQuery'
import { shownPromises } from '@/meetings/handoff/recapCopies'
import { recapIsBySpeaker } from '@/meetings/transcript/speakers/speakerRules'

import { shownRecap } from './shownRecap'
import { usePromiseTicks } from './usePromiseTicks'

export type PromisesOfRecap = ReturnType<typeof usePromisesOfRecap>

/** What was promised in a conversation, told with the records that the backend keeps of it. */
export function usePromisesOfRecap(
  detail: MeetingDetail | null,
  query: QueryResult<{ items: PromiseRecord[] }>,
) {
  const { promises: records, updateTick } = usePromiseTicks(query.data?.items ?? [])
  const recap = shownRecap(detail)
  const bySpeaker = recapIsBySpeaker(recap)
  const people = detail?.meeting.people ?? []
  const shown =
    recap && recap.content.kind !== 'internal'
      ? shownPromises(recap.content, bySpeaker ? null : records)
      : null
  return {
    /** Null for a team meeting, and while there is no recap. */
    shown,
    /** Nobody knows yet which voice is the user's. */
    bySpeaker,
    /** The other side, when that is one person. */
    theirName: people.length === 1 ? people[0]!.displayName : null,
    updateTick,
    query,
    /** Without records, as many as the recap tells of. */
    openCount:
      !bySpeaker && records.length > 0
        ? records.filter(({ status }) => status === 'open').length
        : (shown?.mine.length ?? 0) + (shown?.theirs.length ?? 0),
  }
}
