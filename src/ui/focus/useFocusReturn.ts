import { useEffect } from 'react'
import { Platform } from 'react-native'

import { isFocusLost } from './elements'

/** Who closes what a control opened goes on at that control. */
export function useFocusReturn(): void {
  useEffect(() => {
    if (Platform.OS !== 'web') return
    const opener = document.activeElement
    return () =>
      void setTimeout(() => {
        if (isFocusLost(document) && opener instanceof HTMLElement)
          opener.focus({ preventScroll: true })
      })
  }, [])
}
