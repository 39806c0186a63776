import { useIsFocused, useRouter } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import { dismissModalOnto } from '@/ui/navigation/dismissModal'

import type { RecordingSession } from '../../recorder/useRecordingSession'
import { runLogged } from '../runLogged'

/** Closes the screen onto the recap once the upload is done and no question is left open on it. */
export function useOpenRecap(
  { status, details }: Pick<RecordingSession, 'status' | 'details'>,
  isDeciding: boolean,
  stopped?: 'limit',
): void {
  const router = useRouter()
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
    dismissModalOnto(router, {
      pathname: '/recap/[meetingId]',
      params: { meetingId, ...(stopped && { stopped }) },
    })
  }, [meetingId, stopped, router])
}
