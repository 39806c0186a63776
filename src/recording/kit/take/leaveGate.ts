import { useNavigation, useRouter } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'

import { dismissModal } from '@/ui/navigation/dismissModal'

import { isBackAction, stayOnPage } from './backActions'

export type LeaveGate = { leave: () => void; isLeaving: () => boolean }

/** The way out that a recorder screen takes itself: nothing asks again. */
export function useLeaveGate(): LeaveGate {
  const router = useRouter()
  const leaving = useRef(false)
  const isThere = useRef(true)
  useEffect(() => {
    isThere.current = true
    return () => {
      isThere.current = false
    }
  }, [])
  return {
    leave: () => {
      // A deletion can outlast its screen; the page shown by then must not close for it.
      if (!isThere.current) return
      leaving.current = true
      dismissModal(router)
    },
    isLeaving: () => leaving.current,
  }
}

/** Going back does what the close button does now; without `onClose` it does nothing. */
export function useBackAsClose(onClose: (() => void) | undefined, gate: LeaveGate): void {
  const navigation = useNavigation()
  const shouldStay = useEffectEvent(
    (actionType: string) => !gate.isLeaving() && isBackAction(actionType),
  )
  const close = useEffectEvent(() => onClose?.())
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (!shouldStay(event.data.action.type)) return
        event.preventDefault()
        stayOnPage(event.data.action.type)
        close()
      }),
    [navigation],
  )
}
