import { Platform } from 'react-native'

type Modal = {
  fullScreen?: boolean
  /** Only its own controls close it, so that no swipe loses a recording. */
  held?: boolean
}

export const modalOptions = ({ fullScreen = false, held = false }: Modal = {}) => ({
  // A browser draws the dialog itself, over the page that stays visible behind it.
  presentation:
    Platform.OS === 'web'
      ? ('transparentModal' as const)
      : fullScreen
        ? ('fullScreenModal' as const)
        : ('modal' as const),
  gestureEnabled: !held,
})
