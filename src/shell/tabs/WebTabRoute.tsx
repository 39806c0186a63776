import { type Href, Redirect, useFocusEffect, useLocalSearchParams, useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { Platform } from 'react-native'

import { useSplitPane } from '@/ui/navigation/panes/splitPane'
import { SplitPaneEmpty } from '@/ui/navigation/panes/SplitPaneEmpty'

type WebTabRouteProps = { fallback: Href; emptyText: string; list: ReactNode }

/**
 * The address of a tab's list in a browser: the list itself, or the empty pane beside it. On a phone the
 * list stands at the start of its stack.
 */
export function WebTabRoute({ fallback, emptyText, list }: WebTabRouteProps) {
  const { ownsList } = useSplitPane()
  useOwnAddress()
  if (Platform.OS !== 'web') return <Redirect href={fallback} />
  return ownsList ? <SplitPaneEmpty text={emptyText} /> : list
}

/** Beneath a record opened by its address the router hands the record's parameters to the list too. */
function useOwnAddress() {
  const router = useRouter()
  const { meetingId, personId } = useLocalSearchParams()
  useFocusEffect(() => {
    if (meetingId || personId) router.setParams({ meetingId: undefined, personId: undefined })
  })
}
