import { use, useEffect, useEffectEvent, useRef, useState } from 'react'
import { Dimensions, Keyboard, Platform, type View } from 'react-native'
import { SafeAreaFrameContext } from 'react-native-safe-area-context'

/** How far the on-screen keyboard reaches over the bottom of a view; give the view the `ref`. */
export function useKeyboardOverlap() {
  const ref = useRef<View>(null)
  const [overlap, setOverlap] = useState(0)
  const page = use(SafeAreaFrameContext)
  // React Native measures from the top of an iPhone's sheet, which only ends where the window ends.
  const topOfPage = useEffectEvent(() =>
    Platform.OS === 'ios' && page ? Dimensions.get('window').height - page.height : 0,
  )
  useEffect(() => {
    // Browsers make the page smaller themselves.
    if (Platform.OS === 'web') return
    // Only iOS tells beforehand.
    const [showing, hiding] =
      Platform.OS === 'ios'
        ? (['keyboardWillChangeFrame', 'keyboardWillHide'] as const)
        : (['keyboardDidShow', 'keyboardDidHide'] as const)
    const shown = Keyboard.addListener(showing, (event) => {
      // Unlike the keyboard, `measureInWindow` begins below Android's status bar.
      ref.current?.measure((_x, _y, _width, height, _pageX, pageY) => {
        Keyboard.scheduleLayoutAnimation(event)
        setOverlap(Math.max(0, topOfPage() + pageY + height - event.endCoordinates.screenY))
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
