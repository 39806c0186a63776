import { type Href, Redirect, useFocusEffect, useLocalSearchParams, useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { Platform } from 'react-native'

import { useSplitPane } from '@/ui/navigation/panes/splitPane'
import { SplitPaneEmpty } from '@/ui/navigation/panes/SplitPaneEmpty'

type WebTabRouteProps = {
  fallback: Href
  emptyText: string
  /** For a tab without a split view, which else draws the list. */
  list?: ReactNode
}

/**
 * The address of a tab's list in a browser: the list itself, or the empty pane beside one that stands
 * outside the stack. On a phone the list stands at the start of its stack.
 */
export function WebTabRoute({ fallback, emptyText, list }: WebTabRouteProps) {
  const { ownsList, active } = useSplitPane()
  useOwnAddress()
  if (Platform.OS !== 'web') return <Redirect href={fallback} />
  if (!ownsList) return list
  return active ? <SplitPaneEmpty text={emptyText} /> : null
}

/** Beneath a record opened by its address the router hands the record's parameters to the list too. */
function useOwnAddress() {
  const router = useRouter()
  const { meetingId, personId } = useLocalSearchParams()
  useFocusEffect(() => {
    if (meetingId || personId) router.setParams({ meetingId: undefined, personId: undefined })
  })
}
