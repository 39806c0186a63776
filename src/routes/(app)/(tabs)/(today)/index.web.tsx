import { Redirect, useIsFocused } from 'expo-router'
import { useNavigationState } from 'expo-router/react-navigation'

import TodayRoute from './today'

export default function TabIndex() {
  const isFocused = useIsFocused()
  const isOnTop = useNavigationState(({ routes, index }) => routes[index]?.name === 'index')
  if (isFocused) return <Redirect href="/today" />
  // Beneath a dialog opened by its address the page waits here, and moves on once it is uncovered.
  // Once it has moved on, what lies beneath must not be a second, unseen Today.
  return isOnTop ? <TodayRoute /> : null
}
