import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef } from 'react'

import { api } from '@/foundations/api/functionReferences'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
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

/** New people count as seen while the user has the whole list in front of them. */
export function useClearNewPeopleBadge(enabled = true): void {
  const count = useNewPeopleCount()
  const { mutate } = useApiMutation('markPeopleSeen', (backend) => backend.markPeopleSeen())
  const markSeen = useRef(mutate)
  useEffect(() => {
    markSeen.current = mutate
  })
  useFocusEffect(
    // It runs again for every new function, so only for what it depends on.
    useCallback(() => {
      if (enabled && count > 0) void markSeen.current()
    }, [enabled, count]),
  )
}
