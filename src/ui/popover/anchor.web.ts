import type { RefObject } from 'react'
import type { View } from 'react-native'

import type { Anchor } from './anchor.types'

export type { Anchor } from './anchor.types'

function rectangleOf(element: Element): Anchor {
  const { top, bottom, left, right } = element.getBoundingClientRect()
  return { top, bottom, left, right }
}

export function anchorOf(view: RefObject<View | null>): Anchor | null {
  const element = view.current as unknown as HTMLElement | null
  return element && rectangleOf(element)
}

export function anchorOfFocused(): Anchor | null {
  const focused = document.activeElement
  return focused && focused !== document.body ? rectangleOf(focused) : null
}
