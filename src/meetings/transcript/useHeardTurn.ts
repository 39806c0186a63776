import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'

import type { Meeting } from '@/foundations/api/meetingRecords'
import { stopPlayback } from '@/recording/playback/playback'
import { spokenLineIndex, transcriptOwner } from '@/recording/playback/playbackWording'
import { usePlayback, usePlayMoment } from '@/recording/playback/usePlayback'
import { useScreenUserScroll } from '@/ui/screen/Screen'

import type { TranscriptTurn } from './transcriptModel'

type HeardTurnOptions = {
  meeting: Pick<Meeting, 'id' | 'durationSeconds'>
  turns: readonly TranscriptTurn[]
  isInSight: boolean
  active: boolean
  timesToTop: number
  quotedNonce: number | null
  scrollToTurn: (index: number) => void
}

/** Plays the recording from a turn, and keeps the turn that is heard in sight. */
export function useHeardTurn({ meeting, turns, active, ...rest }: HeardTurnOptions) {
  const { isInSight, timesToTop, quotedNonce, scrollToTurn } = rest
  const owner = transcriptOwner(meeting.id)
  const play = usePlayMoment()
  useFocusEffect(useCallback(() => () => stopPlayback(owner), [owner]))

  const starts = turns.map(({ startSeconds }) => startSeconds)
  const heard = usePlayback((state) =>
    (state.phase === 'ready' || state.phase === 'loading') && state.owner === owner
      ? spokenLineIndex(starts, state.position)
      : null,
  )

  // Whoever presses a time here wants to read along, also where the section is not the one in view.
  const [started, setStarted] = useState({ here: false, whileActive: active })
  if (started.whileActive !== active) setStarted({ here: false, whileActive: active })
  const following = active || started.here

  // A hand on the page means that the reader has gone elsewhere, until the next press on a time.
  const scrolledAway = useRef(false)
  useScreenUserScroll(() => {
    if (following) scrolledAway.current = true
  })

  // So has whoever was taken to the top of the page, or to a line they asked for.
  useEffect(() => {
    if (timesToTop > 0 || quotedNonce !== null) scrolledAway.current = true
  }, [timesToTop, quotedNonce])

  const follow = useEffectEvent((turn: number) => {
    if (!scrolledAway.current) scrollToTurn(turn)
  })
  useEffect(() => {
    if (heard !== null && isInSight && following) follow(heard)
  }, [heard, isInSight, following])

  function playFrom(seconds: number) {
    scrolledAway.current = false
    // Nothing of this may change with the view: every line would be drawn anew.
    setStarted((last) => ({ ...last, here: true }))
    play(meeting.id, seconds, owner, meeting.durationSeconds)
  }

  return { heard, playFrom }
}
