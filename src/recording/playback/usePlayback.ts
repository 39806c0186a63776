import { useEffect, useRef, useSyncExternalStore } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import { playbackApi } from '@/foundations/api/functionReferences'
import { useIsOffline } from '@/foundations/queries/connection'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'

import {
  getPlaybackState,
  type PlaybackState,
  startPlayback,
  stopPlayback,
  subscribePlayback,
} from './playback'

/** Follows one small thing of what plays; positions change four times a second. */
export function usePlayback<Value>(selector: (state: PlaybackState) => Value): Value {
  return useSyncExternalStore(subscribePlayback, () => selector(getPlaybackState()))
}

export type OwnPlayback = Exclude<PlaybackState, { phase: 'idle' }>

/** What plays, if this player on screen has started it. */
export const usePlaybackOf = (owner: string): OwnPlayback | null =>
  usePlayback((state) => (state.phase !== 'idle' && state.owner === owner ? state : null))

export type Playability =
  { status: 'unknown' } | { status: 'ready' } | { status: 'unavailable'; reason: string }

/** Whether a meeting's recording can be heard. */
export function usePlayable(meetingId: string | null): Playability {
  const answer = useOrvoQuery(playbackApi.availability, meetingId ? { meetingId } : 'skip')
  const missing = usePlayback((state) =>
    state.phase === 'unavailable' && state.meetingId === meetingId ? state.reason : null,
  )
  if (missing !== null) return { status: 'unavailable', reason: missing }
  if (answer.status !== 'success') return { status: 'unknown' }
  if (answer.data.status === 'ready') return { status: 'ready' }
  return { status: 'unavailable', reason: answer.data.reason }
}

export type PlayMoment = (
  meetingId: string,
  atSeconds: number,
  owner: string,
  durationHint?: number | null,
) => void

export function usePlayMoment(): PlayMoment {
  const api = useApi()
  const offline = useIsOffline()
  // The engine asks long after the press, and wants to know how things are then.
  const latestOffline = useRef(offline)
  useEffect(() => {
    latestOffline.current = offline
  }, [offline])
  return (meetingId, atSeconds, owner, durationHint = null) =>
    startPlayback({
      meetingId,
      atSeconds,
      owner,
      durationHint,
      fetchLink: () => api.getPlaybackUrl(meetingId),
      isOffline: () => latestOffline.current,
    })
}

export function useStopPlaybackOnClose(owner: string): void {
  useEffect(() => () => stopPlayback(owner), [owner])
}
