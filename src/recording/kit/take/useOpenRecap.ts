import { useRouter } from 'expo-router'
import { useEffect } from 'react'

import { dismissModalOnto } from '@/ui/navigation/dismissModal'

import type { SessionStatus } from '../../recorder/recorderState'

/** Closes the screen onto the recap once the upload is done and no question is left open on it. */
export function useOpenRecap(status: SessionStatus, isDeciding: boolean, stopped?: 'limit'): void {
  const router = useRouter()
  const meetingId = status.phase === 'done' && !isDeciding ? status.meetingId : null
  useEffect(() => {
    if (!meetingId) return
    dismissModalOnto(router, {
      pathname: '/recap/[meetingId]',
      params: { meetingId, ...(stopped && { stopped }) },
    })
  }, [meetingId, stopped, router])
}
