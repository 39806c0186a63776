import { Redirect, useIsFocused } from 'expo-router'

import TodayRoute from './today'

export default function TabIndex() {
  // Beneath a dialog opened by its address the page waits here, and moves on once it is uncovered.
  return useIsFocused() ? <Redirect href="/today" /> : <TodayRoute />
}
