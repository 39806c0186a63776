import { useEffect, useRef, useState } from 'react'
import { Keyboard, Platform, type View } from 'react-native'

/** How far the on-screen keyboard reaches over the bottom of a view; give the view the `ref`. */
export function useKeyboardOverlap() {
  const ref = useRef<View>(null)
  const [overlap, setOverlap] = useState(0)
  useEffect(() => {
    // Browsers make the page smaller themselves.
    if (Platform.OS === 'web') return
    // Only iOS tells beforehand.
    const [showing, hiding] =
      Platform.OS === 'ios'
        ? (['keyboardWillChangeFrame', 'keyboardWillHide'] as const)
        : (['keyboardDidShow', 'keyboardDidHide'] as const)
    const shown = Keyboard.addListener(showing, (event) => {
      // Measured in the window, because a sheet does not begin at its top.
      ref.current?.measureInWindow((_x, y, _width, height) => {
        Keyboard.scheduleLayoutAnimation(event)
        setOverlap(Math.max(0, y + height - event.endCoordinates.screenY))
      })
    })
    const hidden = Keyboard.addListener(hiding, (event) => {
      Keyboard.scheduleLayoutAnimation(event)
      setOverlap(0)
    })
    return () => {
      shown.remove()
      hidden.remove()
    }
  }, [])
  return { ref, overlap }
}
