import type { RecapPage } from '../useRecapPage'
import type { TabBadge } from './RecapTabBar'

/** Tells that facts of a conversation wait to be checked. */
export function summaryBadge({
  conversation,
  records,
}: Pick<RecapPage, 'conversation' | 'records'>): TabBadge | null {
  const learned = conversation && records.facts.data
  if (!learned?.access.available) return null
  const count = learned.facts.filter(({ status }) => status === 'suggested').length
  if (count === 0) return null
  return { dot: true, spoken: `${count} ${count === 1 ? 'thing' : 'things'} to review` }
}
