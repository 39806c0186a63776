import { useRouter, useSegments } from 'expo-router'

import { closeWhatPageOpened } from '../stores/resetOpenStores'
import { leaveLonePage } from './dismissModal'

/** Opens what a widget or another app asks for. A page that stands beside the app makes way first. */
export function useOpenFromOutside(): (open: () => void) => void {
  const router = useRouter()
  const [area] = useSegments() as string[]
  return (open) => {
    closeWhatPageOpened()
    if (area !== '(app)') leaveLonePage(router)
    open()
  }
}
