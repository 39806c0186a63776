export type ShellState = {
  /** The sidebar shows its words, not only its icons. */
  navExpanded: boolean
  /** The list of a split pane: hidden or shown by the person, or (null) as the room allows. */
  listCollapsed: boolean | null
}
