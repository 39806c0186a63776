import {
  type Href,
  useIsFocused,
  useNavigation,
  usePathname,
  useRoute,
  useRouter,
} from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'

import { holdPage } from '@/foundations/heldPage'
import { holdBrowserBack } from '@/ui/navigation/browserBack'
import { dismissModal } from '@/ui/navigation/dismissModal'

/** The navigation actions that mean going back. */
export const BACK_ACTIONS: ReadonlySet<string> = new Set(['GO_BACK', 'POP'])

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

/**
 * Going back does what the close button does now; without `onClose` it does nothing. `hasTake`: leaving
 * would take the screen away from a take that is not safe yet.
 */
export function useBackAsClose(
  onClose: (() => void) | undefined,
  gate: LeaveGate,
  hasTake: boolean,
): void {
  const navigation = useNavigation()
  const isLeaving = useEffectEvent(() => gate.isLeaving())
  const close = useEffectEvent(() => onClose?.())
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (isLeaving() || !BACK_ACTIONS.has(event.data.action.type)) return
        event.preventDefault()
        close()
      }),
    [navigation],
  )

  const { name, params } = useRoute()
  useEffect(() => {
    if (hasTake) return holdPage({ pathname: `/${name}`, params } as Href)
  }, [hasTake, name, params])

  // From a page above this one, the settings for example, people only come back to it.
  const isInFront = useIsFocused()
  const path = usePathname()
  useEffect(() => {
    if (hasTake && isInFront) return holdBrowserBack(path, () => close())
  }, [hasTake, isInFront, path])
}
