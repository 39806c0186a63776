import { useState } from 'react'

import { useIdentities } from '@/foundations/account/useIdentities'
import { api } from '@/foundations/api/functionReferences'
import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'
import { useNow } from '@/foundations/time/useNow'
import { useUserZone } from '@/foundations/time/useUserZone'

import { meetingDayGroups } from './meetingDays'
import { searchMeetings } from './meetingSearch'

const PAGE_SIZE = 20
// Every look at `api` gives a new reference, and the whole list would count as new at each keystroke.
const MEETINGS = api.recording.meetings.list

/** The meetings loaded so far, and what the filter and the search leave of them. */
export function useMeetingsList() {
  const [query, setQuery] = useState('')
  const [identityId, setIdentityId] = useState<string>()
  const { identities, allIdentities, switchable } = useIdentities()
  // One that was archived since it was chosen is no longer found, and the list shows all again.
  const identity = switchable ? identities.find(({ id }) => id === identityId) : undefined

  const pages = useOrvoPages<MeetingListItem>(MEETINGS, {
    limit: PAGE_SIZE,
    ...(identity && { identityId: identity.id }),
  })
  const { first, hasMore, loading, error, loadMore } = pages
  const userZone = useUserZone()
  const now = useNow()
  // Rows never stand under this device's days first and move once the account's zone is known.
  const ready = first.data !== null && userZone.fallback !== 'loading'
  const loaded = ready ? pages.items : []
  const searching = query.trim() !== ''
  // While the meetings of another identity load, the search field keeps its place above them.
  const [hasMeetings, setHasMeetings] = useState(false)
  if (ready && hasMeetings !== loaded.length > 0) setHasMeetings(!hasMeetings)
  const shown = searchMeetings(loaded, query)

  function refresh() {
    void first.refresh()
    if (userZone.fallback === 'error') void userZone.reload()
  }

  /** A search looks through what is there; a page that failed waits to be asked for. */
  function reachedEnd() {
    if (ready && hasMore && !error && (!searching || loaded.length === 0)) loadMore()
  }

  return {
    query,
    setQuery,
    searching,
    canSearch: hasMeetings || searching,
    identity,
    setIdentityId,
    /** Told on each row only while meetings of several identities stand together. */
    identityLabelOf: ({ identityId: id }: MeetingListItem) =>
      switchable && !identity ? allIdentities.find((it) => it.id === id)?.label : undefined,
    pages,
    userZone,
    now,
    ready,
    /** The pages so far are empty, and further ones follow. */
    isStillSearching: loaded.length === 0 && (hasMore || loading) && !error,
    loadedCount: loaded.length,
    shown,
    entries: ready ? meetingDayGroups(shown, userZone.zone, now) : [],
    refresh,
    reachedEnd,
  }
}

export type MeetingsList = ReturnType<typeof useMeetingsList>
