import { createContext, useContext } from 'react'
import { Platform, useWindowDimensions } from 'react-native'

import { type ColumnKind, type ContentColumn, contentColumnFor, navWidthFor } from './contentColumn'
import { useShellState } from './shellState'

/** The width of the pane around a screen, where that is narrower than the window. */
export const ContentContainerWidth = createContext<number | null>(null)

export function useContentColumn(kind: ColumnKind = 'form'): ContentColumn {
  const { width } = useWindowDimensions()
  const containerWidth = useContext(ContentContainerWidth)
  const { navExpanded } = useShellState()
  return contentColumnFor(width, kind, Platform.OS, containerWidth, navWidthFor(navExpanded))
}
