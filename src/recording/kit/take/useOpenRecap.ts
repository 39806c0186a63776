import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

import { useApi } from '@/foundations/api/backendContext'

import type { RecordingSession } from '../../recorder/useRecordingSession'
import { addLatePerson } from '../../upload/addLatePerson'
import { runLogged } from '../runLogged'
import { useLeadToRecap } from '../useLeadToRecap'

/** Closes the screen onto the recap once the upload is done and no question is left open on it. */
export function useOpenRecap(
  { status, details }: Pick<RecordingSession, 'status' | 'details'>,
  isDeciding: boolean,
  stopped?: 'limit',
): void {
  const leadOn = useEffectEvent(useLeadToRecap())
  const api = useApi()
  // A page above this one may hold something typed.
  const isInFront = useIsFocused()
  const done = status.phase === 'done' && !isDeciding && isInFront ? status : null
  const meetingId = done?.meetingId

  const bringPersonAlong = useEffectEvent((id: string) => {
    const { personId } = details
    const instead = done?.recording.meeting.personId ?? null
    if (!personId || personId === instead) return
    runLogged('add the person', () => addLatePerson(api, id, personId, instead))
  })
  useEffect(() => {
    if (!meetingId) return
    // They may have been chosen when the upload had already ended.
    bringPersonAlong(meetingId)
    leadOn({ meetingId, ...(stopped && { stopped }) })
  }, [meetingId, stopped])
}
