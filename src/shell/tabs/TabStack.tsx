import { Stack } from 'expo-router'

import { panePageOptions } from '@/ui/navigation/paneBackLinks'
import { useSplitPane } from '@/ui/navigation/splitPane'

import { useStackOptions } from '@/ui/navigation/stackOptions'

type TabStackProps = {
  title: string
  /** The address of the tab's list in a browser. */
  listRoute: string
}

/** A tab: its list, with people and recaps opened on top of it. */
export function TabStack({ title, listRoute }: TabStackProps) {
  const { wide, headerShown, screenOptions } = useStackOptions(['index', listRoute])
  const { ownsList } = useSplitPane()
  return (
    <Stack screenOptions={screenOptions}>
      <Stack.Screen name="index" options={{ title, headerLargeTitle: false }} />
      <Stack.Screen
        name={listRoute}
        // Beside the list its address only stands for the empty pane, which needs no title.
        options={{ title, headerLargeTitle: false, headerShown: headerShown && !ownsList }}
      />
      <Stack.Screen name="person/[personId]" options={panePageOptions(wide, '')} />
      <Stack.Screen name="recap/[meetingId]" options={panePageOptions(wide, 'Meeting')} />
    </Stack>
  )
}
