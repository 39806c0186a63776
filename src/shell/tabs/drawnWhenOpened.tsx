import { useIsFocused } from 'expo-router'
import { type ComponentType, useEffect, useState } from 'react'

const START_MS = 1000

/**
 * Phones make the lists of all tabs at once. Those out of sight leave the first screen its time, and are
 * there soon after it, or as soon as their tab is opened.
 */
export function drawnWhenOpened(Screen: ComponentType) {
  return function WhenOpened() {
    const isOpen = useIsFocused()
    const [isDrawn, setIsDrawn] = useState(isOpen)
    if (isOpen && !isDrawn) setIsDrawn(true)
    useEffect(() => {
      const timer = setTimeout(() => setIsDrawn(true), START_MS)
      return () => clearTimeout(timer)
    }, [])
    return isDrawn ? <Screen /> : null
  }
}
