import {
  type FocusEvent as ReactFocusEvent,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
import type { BlurEvent, FocusEvent, PressableProps, View } from 'react-native'

import { isFocusLost, isInModalDialog } from '../focus/elements'

type Pausing = Pick<PressableProps, 'disabled' | 'onFocus' | 'onBlur'> & { ref?: Ref<View> }

/**
 * A browser takes the focus from a button that is switched off, as every busy button is. It comes
 * back when the button does, unless the person has gone elsewhere.
 */
export function useFocusThroughPause({ ref, disabled, onFocus, onBlur }: Pausing) {
  const area = useRef<View>(null)
  const hadFocus = useRef(false)
  useImperativeHandle(ref, () => area.current as View)
  useLayoutEffect(() => {
    if (disabled || !hadFocus.current) return
    const element = area.current as unknown as HTMLElement
    if (isFocusLost(document)) element.focus({ preventScroll: true })
    hadFocus.current = document.activeElement === element
  }, [disabled])
  return {
    ref: area,
    onFocus: (event: FocusEvent) => {
      hadFocus.current = true
      onFocus?.(event)
    },
    // A person who leaves has moved on, unless into a dialog that the control opened. A control that was
    // switched off lost the focus by that.
    onBlur: (event: BlurEvent) => {
      const { target, relatedTarget } = event as unknown as ReactFocusEvent
      hadFocus.current = target.matches(':disabled') || isInModalDialog(relatedTarget)
      onBlur?.(event)
    },
  }
}
