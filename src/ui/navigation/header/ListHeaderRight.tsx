import { useNavigation } from 'expo-router'
import { createContext, type ReactNode, useContext, useEffect } from 'react'

import { useSplitPane } from '../panes/splitPane'

export type HeaderRenderer = () => ReactNode

/** Where a list beside a pane hands the controls of its header to. */
export const ListHeaderSlot = createContext<((render: HeaderRenderer | null) => void) | null>(null)

/** The controls at the right of a list's header, whoever draws that header. */
export function ListHeaderRight({ render }: { render: HeaderRenderer }) {
  const { side } = useSplitPane()
  const slot = useContext(ListHeaderSlot)
  const navigation = useNavigation()
  const fill = side === 'list' ? slot : null

  useEffect(() => {
    if (!fill) {
      navigation.setOptions({ headerRight: render })
      return
    }
    fill(render)
    return () => fill(null)
  }, [fill, render, navigation])

  return null
}
