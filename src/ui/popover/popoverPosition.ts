import type { Anchor } from './anchor'

export const POPOVER_WIDTH = 248
const GAP = 6
const MARGIN = 12

export type PopoverPlacement = {
  position: 'absolute'
  width: number
  top?: number
  bottom?: number
  left?: number
  right?: number
}

/** Under the control that opened it where there is room, else above, and never off the window. */
export function popoverPosition(
  anchor: Anchor,
  window: { width: number; height: number },
  height: number,
  width: number = POPOVER_WIDTH,
): PopoverPlacement {
  const fitsBelow = anchor.bottom + GAP + height <= window.height - MARGIN
  const fitsAbove = anchor.top - GAP - height >= MARGIN
  const vertical =
    fitsBelow || !fitsAbove
      ? { top: Math.min(anchor.bottom + GAP, Math.max(MARGIN, window.height - MARGIN - height)) }
      : { bottom: window.height - anchor.top + GAP }

  const furthest = window.width - MARGIN - width
  const isRightOfMiddle = (anchor.left + anchor.right) / 2 > window.width / 2
  const horizontal = isRightOfMiddle
    ? { right: Math.max(MARGIN, Math.min(window.width - anchor.right, furthest)) }
    : { left: Math.max(MARGIN, Math.min(anchor.left, furthest)) }

  return { position: 'absolute', width, ...vertical, ...horizontal }
}
