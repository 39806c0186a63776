import { useEffect } from 'react'

import { dismissActionMenu } from '@/ui/stores/actionMenu'
import { resetAppSheet } from '@/ui/stores/appSheet'
import { dismissTextPrompt } from '@/ui/stores/textPrompt'
import { useTheme } from '@/ui/theme/useTheme'

import { ignoreStrayClicks } from './strayClicks.web'

/** What lies around and behind the app in a browser follows its colours too. */
export function BrowserSetup() {
  const { colors } = useTheme()
  useEffect(() => {
    document.documentElement.lang = 'en'
    document.body.style.backgroundColor = colors.canvas
  }, [colors])
  useEffect(() => {
    window.addEventListener('popstate', closeWhatPageOpened)
    return () => window.removeEventListener('popstate', closeWhatPageOpened)
  }, [])
  useEffect(ignoreStrayClicks, [])
  return null
}

/**
 * The browser's back and forward buttons work beneath an open sheet, which belongs to the page that is left.
 * An alert stays: some are shown just as their page goes.
 */
function closeWhatPageOpened() {
  resetAppSheet()
  dismissTextPrompt()
  dismissActionMenu()
}
