import { useState } from 'react'

import { api } from '@/foundations/api/functionReferences'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { useNow } from '@/foundations/time/useNow'
import { useUserZone } from '@/foundations/time/useUserZone'

import { useMeetingPeople } from './header/useMeetingPeople'
import { isWaitingOnServer } from './meetingProgress'
import { useRecapRewrites } from './rewrite/useRecapRewrites'
import { useSpeakerUpdate } from './rewrite/useSpeakerUpdate'
import { usePromisesOfRecap } from './usePromisesOfRecap'
import { useRecapRecords } from './useRecapRecords'
import { lineInAddress, type PlaceInRecap, useRecapTab } from './useRecapTab'
import { useTakingLong } from './useTakingLong'

/** All that the page of one meeting knows and remembers, by subject: each part takes its own. */
export function useRecapPage(meetingId: string, address: PlaceInRecap) {
  const query = useOrvoRecord(
    api.recording.meetings.get,
    meetingId ? { meetingId, recapShape: 'v5' } : 'skip',
    'Meeting',
  )
  const detail = query.data
  const userZone = useUserZone()
  const opensOnFact = lineInAddress(address.line) !== null && address.fact !== undefined
  const { followup, promises, reminder, facts, refresh } = useRecapRecords(detail, opensOnFact)
  const rewrites = useRecapRewrites(detail?.meeting ?? null)
  const tabs = useRecapTab(address)
  const isTakingLong = useTakingLong(isWaitingOnServer(detail) ? meetingId : null)

  return {
    query,
    userZone,
    today: calendarDateInZone(useNow(), userZone.zone),
    isTakingLong,
    tabs,
    focus: tabs.focusAmong(facts.data?.facts ?? []),
    people: useMeetingPeople(meetingId, detail?.meeting.people ?? []),
    rewrites,
    speakers: useSpeakerUpdate(meetingId, detail, rewrites),
    followup: { query: followup, timedOut: isTakingLong, ...useExpandedDrafts() },
    promises: usePromisesOfRecap(detail, promises),
    reminder,
    facts: facts.data,
    refresh() {
      void query.refresh()
      refresh()
    },
  }
}

function useExpandedDrafts() {
  const [expandedDrafts, setExpanded] = useState<ReadonlySet<string>>(new Set())
  return {
    expandedDrafts,
    onToggleDraft: (key: string) =>
      setExpanded((previous) => {
        const next = new Set(previous)
        if (!next.delete(key)) next.add(key)
        return next
      }),
  }
}
