import { useEffect, useEffectEvent, useState } from 'react'

import { useIdentities } from '@/foundations/account/useIdentities'
import { api } from '@/foundations/api/functionReferences'
import type { PersonListItem } from '@/foundations/api/meetingRecords'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'
import { useNow } from '@/foundations/time/useNow'
import { useSettled } from '@/foundations/time/useSettled'
import { useUserZone } from '@/foundations/time/useUserZone'
import { matchesSearch } from '@/foundations/words/peopleSearch'

import { peopleListItems } from './peopleListItems'

/** The longest text that the backend searches for. */
const SEARCH_MAX = 100
// Every look at `api` gives a new reference, and the whole list would count as new at each keystroke.
const PEOPLE = api.people.people.list

/** What the backend is asked to look for. A character of two code units is never cut in half. */
export function searchFor(text: string): string {
  const trimmed = text.trim()
  const cut = trimmed.slice(0, SEARCH_MAX)
  const endsInHalf = trimmed.length > SEARCH_MAX && /[\uD800-\uDBFF]$/.test(cut)
  return (endsInHalf ? cut.slice(0, -1) : cut).trim()
}

export type PeopleList = ReturnType<typeof usePeopleList>

/** The people found by the search and the filter, and how far the answer has come. */
export function usePeopleList() {
  const [text, setText] = useState('')
  const term = searchFor(text)
  const query = useSettled(term)
  const [identityId, setIdentityId] = useState<string>()
  const { identities, switchable } = useIdentities()
  // One that was archived since it was chosen is no longer found, and the list shows everybody again.
  const identity = switchable ? identities.find(({ id }) => id === identityId) : undefined

  const pages = useOrvoPages<PersonListItem>(PEOPLE, {
    ...(identity && { identityId: identity.id }),
    ...(query && { q: query }),
  })
  const { first, items, hasMore, loading, error, pageCount, loadMore } = pages
  const held = useHeldRows(
    first.status === 'loading' ? 'coming' : first.data ? 'here' : 'failed',
    items,
  )
  const isHeld = !first.data && held.length > 0
  /** The rows answer what is typed; until they do, the old ones stay in sight. */
  const isCurrent = first.data !== null && query === term

  // Of a longer text the backend searches the beginning, and the rest is compared here.
  const isLong = text.trim().length > term.length
  const rows = (isHeld ? held : items).filter((it) => !isLong || matchesSearch(it, text))
  const needsNextPage = isLong && isCurrent && hasMore && !loading && !error
  const loadNextPage = useEffectEvent(loadMore)
  useEffect(() => {
    if (needsNextPage) loadNextPage()
    // A page that brings nobody changes only the count, and asks for the next one.
  }, [needsNextPage, pageCount])

  const userZone = useUserZone()
  const now = useNow()
  // Rows never stand under this device's days first and move once the account's zone is known.
  const ready = (first.data !== null || isHeld) && userZone.fallback !== 'loading'
  return {
    text,
    setText,
    identity,
    setIdentityId,
    pages,
    userZone,
    now,
    ready,
    isCurrent,
    /** Nobody has been found yet, and further pages follow. */
    isStillSearching: rows.length === 0 && (hasMore || loading) && !error,
    entries: ready ? peopleListItems(rows, userZone.zone, now) : [],
    refresh() {
      void first.refresh()
      if (userZone.fallback === 'error') void userZone.reload()
    },
    reachedEnd() {
      if (ready && hasMore && !error) loadMore()
    },
  }
}

type Answer = 'coming' | 'here' | 'failed'

/** The last rows there were, for the time until the next answer. */
function useHeldRows(answer: Answer, items: readonly PersonListItem[]): readonly PersonListItem[] {
  const [held, setHeld] = useState(items)
  const next = answer === 'here' ? items : answer === 'failed' ? [] : held
  const isSame = next.length === held.length && next.every((item, index) => item === held[index])
  if (!isSame) setHeld(next)
  return isSame ? held : next
}
