/** The rectangle of a control, in points from the window's top left corner. */
export type Anchor = { top: number; bottom: number; left: number; right: number }
