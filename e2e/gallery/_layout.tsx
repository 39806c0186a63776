import { Slot } from 'expo-router'
import { useEffect } from 'react'

import { setAppearancePreference } from '@/ui/theme/appearance'

/** The component page of the browser stories, in the scheme of the system. */
export default function GalleryLayout() {
  useEffect(() => {
    void setAppearancePreference('system')
  }, [])
  return <Slot />
}
