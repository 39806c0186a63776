import type { RefObject } from 'react'
import type { View } from 'react-native'

/** The rectangle of a control, in points from the window's top left corner. */
export type Anchor = { top: number; bottom: number; left: number; right: number }

// Phones open every popover from the bottom edge, so nothing is measured there.
export const anchorOf = (_view: RefObject<View | null>): Anchor | null => null
export const anchorOfFocused = (): Anchor | null => null
