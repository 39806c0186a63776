import { api } from '@/foundations/api/functionReferences'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'

/** How many people are new since the user last looked at the list. */
export const useNewPeopleCount = (): number =>
  useOrvoQuery(api.people.people.newCount, {}).data ?? 0

export function newPeopleBadge(count: number): string | null {
  if (count <= 0) return null
  return count > 99 ? '99+' : String(count)
}

/** The tab's spoken name, where the app draws the tab bar itself. */
export const peopleTabLabel = (badge: string | null | undefined): string =>
  badge ? `People, ${badge} new` : 'People'
