import { api } from '@/foundations/api/functionReferences'
import type { Brief } from '@/foundations/api/meetingRecords'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'

import { briefHasContent } from './briefWording'

/** What to have in mind about a person; null while there is nothing worth showing. */
export function usePageBrief(personId: string | null): Brief | null {
  const { data } = useOrvoQuery(api.people.brief.forPerson, personId ? { personId } : 'skip')
  return briefHasContent(data?.brief) ? data.brief : null
}
