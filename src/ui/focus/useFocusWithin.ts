import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'
import { Platform, type View } from 'react-native'

import { trackFocusWithin } from './trackFocusWithin'

/** For a part whose controls go once they have been used: a keyboard goes on at the next one. */
export function useFocusWithin(): RefObject<View | null> {
  const part = useRef<View>(null)
  const tracking = useRef<ReturnType<typeof trackFocusWithin>>(undefined)
  useEffect(() => {
    if (Platform.OS !== 'web') return
    tracking.current = trackFocusWithin(document, () => part.current as unknown as HTMLElement)
    return tracking.current.stop
  }, [])
  useLayoutEffect(() => tracking.current?.restore())
  return part
}
