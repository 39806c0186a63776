import { api } from '@/foundations/api/functionReferences'
import type {
  FactGroup,
  FactsAccess,
  MeetingFacts,
  MemorySettings,
  PersonFactsPage,
} from '@/foundations/api/meetingRecords'
import { type CursorPages, useCursorPages } from '@/foundations/queries/useOrvoPages'
import { type QueryResult, useOrvoQuery } from '@/foundations/queries/useOrvoQuery'

import { mergeFactGroups } from './factWording'

export const PERSON_FACTS_PAGE = 50

export type PersonFacts = Omit<CursorPages<PersonFactsPage>, 'pages' | 'pageCount'> & {
  /** Null until the first page has arrived. */
  access: FactsAccess | null
  groups: FactGroup[]
}

/** What is known of a person, page by page. Nothing is asked for without an id. */
export function usePersonFacts(personId: string, pageSize = PERSON_FACTS_PAGE): PersonFacts {
  const { pages, first, hasMore, loading, error, loadMore } = useCursorPages<PersonFactsPage>(
    api.people.facts.listForPerson,
    personId ? { personId, limit: pageSize } : 'skip',
  )
  return {
    first,
    access: first.data?.access ?? null,
    groups: mergeFactGroups(pages.map((page) => page.groups)),
    hasMore,
    loading,
    error,
    loadMore,
  }
}

/** What was learnt in one meeting. Nothing is asked for without an id. */
export const useMeetingFacts = (meetingId: string | null | undefined): QueryResult<MeetingFacts> =>
  useOrvoQuery(api.people.facts.listForMeeting, meetingId ? { meetingId } : 'skip')

export const useMemorySettings = (): QueryResult<MemorySettings> =>
  useOrvoQuery(api.people.facts.settings, {})
