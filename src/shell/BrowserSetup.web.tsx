import { useEffect } from 'react'

import { useTheme } from '@/ui/theme/useTheme'

/** What lies around and behind the app in a browser follows its colours too. */
export function BrowserSetup() {
  const { colors } = useTheme()
  useEffect(() => {
    document.documentElement.lang = 'en'
    document.body.style.backgroundColor = colors.canvas
  }, [colors])
  return null
}
