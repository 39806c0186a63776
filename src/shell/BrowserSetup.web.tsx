import { router, useGlobalSearchParams, useSegments } from 'expo-router'
import { useEffect } from 'react'

import { keepFocusOnPage } from '@/ui/focus/keepFocus'
import { pageTitle } from '@/ui/navigation/header/pageTitles'
import { closeWhatPageOpened } from '@/ui/stores/resetOpenStores'
import { useTheme } from '@/ui/theme/useTheme'

import { ignoreStrayClicks, ignoreStrayKeys } from './strayClicks.web'

/** What lies around and behind the app in a browser follows its colours too. */
export function BrowserSetup() {
  const { colors } = useTheme()
  useEffect(() => {
    document.documentElement.lang = 'en'
    document.body.style.backgroundColor = colors.canvas
  }, [colors])
  const title = pageTitle(useSegments().join('/'))
  useEffect(() => {
    document.title = title ? `${title} · Orvo` : 'Orvo'
  }, [title])
  useEffect(() => {
    // The browser's back and forward buttons work beneath an open sheet.
    window.addEventListener('popstate', closeWhatPageOpened)
    return () => window.removeEventListener('popstate', closeWhatPageOpened)
  }, [])
  useEffect(ignoreStrayClicks, [])
  useEffect(ignoreStrayKeys, [])
  useEffect(keepFocusOnPage, [])
  useBareAddress()
  return null
}

/** A page that came with the one beneath it still has the router's word for that in its address. */
function useBareAddress() {
  const { initial } = useGlobalSearchParams()
  useEffect(() => {
    if (initial !== undefined) router.setParams({ initial: undefined })
  }, [initial])
}
