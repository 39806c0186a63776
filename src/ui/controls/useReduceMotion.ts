import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'

import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'

/** Whether the person asked their device for less motion. `tag` names the asker in the log. */
export function useReduceMotion(tag: string): boolean {
  const [reduced, setReduced] = useState(false)
  useEffect(() => {
    let listening = true
    AccessibilityInfo.isReduceMotionEnabled().then(
      (answer) => {
        if (listening) setReduced(answer)
      },
      (error: unknown) => {
        console.warn(`[${tag}] could not read Reduce Motion: ${describeError(error)}`)
        captureException(error, 'a11y.reduce_motion')
      },
    )
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setReduced)
    return () => {
      listening = false
      subscription?.remove()
    }
  }, [tag])
  return reduced
}
