import { Stack } from 'expo-router'

import { useStackOptions } from '@/ui/navigation/header/stackOptions'
import { panePageOptions } from '@/ui/navigation/panes/paneBackLinks'
import { useSplitPane } from '@/ui/navigation/panes/splitPane'

type TabStackProps = {
  title: string
  /** The address of the tab's list in a browser. */
  listRoute: string
}

/** A tab: its list, with people and recaps opened on top of it. */
export function TabStack({ title, listRoute }: TabStackProps) {
  const { wide, headerShown, screenOptions } = useStackOptions(['index', listRoute])
  const { ownsList } = useSplitPane()
  const list = {
    title,
    headerLargeTitle: false,
    // Beside the list its address only stands for the empty pane, which needs no title.
    headerShown: headerShown && !ownsList,
    // A tab begins here, whatever the router keeps beneath.
    headerLeft: () => null,
  }
  return (
    <Stack screenOptions={screenOptions}>
      <Stack.Screen name="index" options={list} />
      <Stack.Screen name={listRoute} options={list} />
      <Stack.Screen name="person/[personId]" options={panePageOptions(wide, '')} />
      <Stack.Screen name="recap/[meetingId]" options={panePageOptions(wide, 'Meeting')} />
    </Stack>
  )
}
