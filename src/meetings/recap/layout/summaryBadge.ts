import type { MeetingFacts } from '@/foundations/api/meetingRecords'

import type { TabBadge } from './RecapTabBar'

/** Tells that facts of a conversation wait to be checked. */
export function summaryBadge(learned: MeetingFacts | null): TabBadge | null {
  if (!learned?.access.available) return null
  const count = learned.facts.filter(({ status }) => status === 'suggested').length
  if (count === 0) return null
  return { dot: true, spoken: `${count} ${count === 1 ? 'thing' : 'things'} to review` }
}
