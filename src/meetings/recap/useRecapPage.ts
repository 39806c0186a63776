import { useState } from 'react'

import { api } from '@/foundations/api/functionReferences'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { calendarDateInZone } from '@/foundations/time/calendarDates'
import { useNow } from '@/foundations/time/useNow'
import { useUserZone } from '@/foundations/time/useUserZone'
import { shownPromises } from '@/meetings/handoff/recapCopies'
import { recapIsBySpeaker, shouldAskWhoIsYou } from '@/meetings/transcript/speakers/speakerRules'

import { useMeetingPeople } from './header/useMeetingPeople'
import { isWaitingOnServer } from './meetingProgress'
import type { RecapScreenProps } from './RecapScreen'
import { useRecapRewrites } from './rewrite/useRecapRewrites'
import { canBeRewritten, useSpeakerUpdate } from './rewrite/useSpeakerUpdate'
import { shownRecap } from './shownRecap'
import { usePromiseTicks } from './usePromiseTicks'
import { useRecapRecords } from './useRecapRecords'
import { lineInAddress, useRecapTab } from './useRecapTab'
import { useTakingLong } from './useTakingLong'

export type RecapPage = ReturnType<typeof useRecapPage>

/** All that the page of one meeting knows and remembers. */
export function useRecapPage({ meetingId, ...address }: RecapScreenProps) {
  const query = useOrvoRecord(
    api.recording.meetings.get,
    meetingId ? { meetingId, recapShape: 'v5' } : 'skip',
    'Meeting',
  )
  const detail = query.data
  const recap = shownRecap(detail)
  const conversation = recap && recap.content.kind !== 'internal' ? recap.content : null
  const isBySpeaker = conversation !== null && recapIsBySpeaker(recap)

  const userZone = useUserZone()
  const now = useNow()
  const opensOnFact = lineInAddress(address.line) !== null && address.fact !== undefined
  const records = useRecapRecords(detail, opensOnFact)
  const ticks = usePromiseTicks(records.promises.data?.items ?? [])
  const rewrites = useRecapRewrites(detail?.meeting ?? null)
  const speakers = useSpeakerUpdate(meetingId, detail, rewrites)
  const tabs = useRecapTab(address)
  const people = detail?.meeting.people ?? []

  return {
    meetingId,
    query,
    detail,
    recap,
    conversation,
    isBySpeaker,
    theirName: people.length === 1 ? people[0]!.displayName : null,
    people: useMeetingPeople(meetingId, people),
    userZone,
    now,
    today: calendarDateInZone(now, userZone.zone),
    isTakingLong: useTakingLong(isWaitingOnServer(detail) ? meetingId : null),
    records,
    ticks,
    promises: conversation && shownPromises(conversation, isBySpeaker ? null : ticks.promises),
    rewrites,
    speakers,
    /** The transcript whose voices the user is asked about. */
    speakerQuestion:
      detail &&
      (recap || detail.meeting.status === 'failed') &&
      canBeRewritten(detail) &&
      shouldAskWhoIsYou(detail.transcript, detail.meeting)
        ? detail.transcript
        : null,
    tabs,
    drafts: useExpandedDrafts(),
    focus: tabs.focusAmong(records.facts.data?.facts ?? []),
    refresh() {
      void query.refresh()
      records.refresh()
    },
  }
}

function useExpandedDrafts() {
  const [expanded, setExpanded] = useState<ReadonlySet<string>>(new Set())
  return {
    expanded,
    toggle: (key: string) =>
      setExpanded((previous) => {
        const next = new Set(previous)
        if (!next.delete(key)) next.add(key)
        return next
      }),
  }
}
