import type { ReactNode } from 'react'

export type SplitViewProps = {
  /** The route group whose stack stands in the pane. */
  group: string
  /** Where closing the pane leads. */
  home: string
  listRoute: string
  title: string
  list: ReactNode
  listHeaderShown: boolean
  listWidth?: number
  children: ReactNode
}
