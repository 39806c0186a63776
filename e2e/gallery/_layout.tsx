import { Slot } from 'expo-router'
import { useEffect } from 'react'

import { pageParameter } from '@/platform/pageAddress'
import { setAppearancePreference } from '@/ui/theme/appearance'

/** The component page of the browser stories: `?scheme=dark` shows it in dark. */
export default function GalleryLayout() {
  useEffect(() => {
    void setAppearancePreference(pageParameter('scheme') === 'dark' ? 'dark' : 'light')
  }, [])
  return <Slot />
}
