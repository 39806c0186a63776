import type { RefObject } from 'react'
import type { View } from 'react-native'

import type { Anchor } from './anchor.types'

export type { Anchor } from './anchor.types'

// Phones open every popover from the bottom edge, so nothing is measured there.
export const anchorOf = (_view: RefObject<View | null>): Anchor | null => null
export const anchorOfFocused = (): Anchor | null => null
