import type { Person } from '@/foundations/api/meetingRecords'

/** What pickers hand around. */
export type PersonRef = Pick<Person, 'id' | 'source'> & { name: string }

export const toPersonRef = ({
  id,
  displayName,
  source,
}: Pick<Person, 'id' | 'displayName' | 'source'>): PersonRef => ({ id, name: displayName, source })
