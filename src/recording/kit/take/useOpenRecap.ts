import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

import { useApi } from '@/foundations/api/backendContext'

import type { RecordingSession } from '../../recorder/useRecordingSession'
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

  const addLatePerson = useEffectEvent((id: string) => {
    const { personId } = details
    if (!personId || personId === done?.recording.meeting.personId) return
    runLogged('add the person', () => api.updateMeeting(id, { personIds: [personId] }))
  })
  useEffect(() => {
    if (!meetingId) return
    // They were chosen while the recording beneath had already ended.
    addLatePerson(meetingId)
    leadOn({ meetingId, ...(stopped && { stopped }) })
  }, [meetingId, stopped])
}
