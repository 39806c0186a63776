import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'

import { describeError } from '@/foundations/errors/errorTexts'
import { useScreenScroll, useScreenScrollPosition } from '@/ui/screen/Screen'
import { spacing } from '@/ui/theme/tokens'

import type { RecapView } from '../recapTabs'

/** Scrolls the screen to its top each time the count rises. */
export function ScrollToTop({ when }: { when: number }) {
  const scroll = useScreenScroll()
  useEffect(() => {
    if (when > 0) scroll?.current?.scrollTo({ y: 0, animated: true })
  }, [when, scroll])
  return null
}

/** From this offset on the tab bar sticks to the top of the screen. */
const stickingPoint = (headHeight: number) => spacing.lg + headHeight + spacing.xl

type TabScrollProps = {
  tab: RecapView
  /** Null until it has been measured, and while there are no tabs. */
  headHeight: number | null
}

/** Finds each view where it was left, and a new one at its beginning, just under the tab bar. */
export function TabScroll({ tab, headHeight }: TabScrollProps) {
  const scroll = useScreenScroll()
  const offset = useRef(0)
  const leftAt = useRef(new Map<RecapView, number>())
  const lastTab = useRef(tab)
  useScreenScrollPosition(({ y }) => {
    offset.current = y
  })

  // Another recap begins at its top, even where the page has been scrolled while it was written.
  const hasTabs = headHeight !== null
  const beginAnew = useEffectEvent(() => {
    leftAt.current.clear()
    if (headHeight === null || tab !== 'summary') return
    if (beginningOfView(offset.current, headHeight) === null) return
    scroll?.current?.scrollTo({ y: 0, animated: false })
  })
  useLayoutEffect(() => beginAnew(), [hasTabs])

  const showWhereLeft = useEffectEvent(() => {
    if (lastTab.current === tab) return
    leftAt.current.set(lastTab.current, offset.current)
    lastTab.current = tab
    if (headHeight === null) return
    const target = leftAt.current.get(tab) ?? beginningOfView(offset.current, headHeight)
    if (target === null || Math.abs(target - offset.current) < 1) return
    try {
      scroll?.current?.scrollTo({ y: target, animated: false })
    } catch (error) {
      console.warn(`[recap] could not scroll to where the tab was left: ${describeError(error)}`)
    }
  })
  // Before the browser or phone draws, so that nothing jumps.
  useLayoutEffect(() => showWhereLeft(), [tab])
  return null
}

function beginningOfView(offset: number, headHeight: number): number | null {
  const stuckFrom = stickingPoint(headHeight)
  return offset >= stuckFrom - 1 ? stuckFrom : null
}
