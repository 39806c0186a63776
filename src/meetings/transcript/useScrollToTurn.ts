import { useRef } from 'react'
import type { ScrollView, View } from 'react-native'

import { describeError } from '@/foundations/errors/errorTexts'
import { useReduceMotion } from '@/ui/controls/useReduceMotion'
import { useScreenScroll } from '@/ui/screen/Screen'

/** How far below the top edge a line comes to stand; the tabs of the recap cover the edge itself. */
const SCROLL_MARGIN = 96

// Both platforms have this method; the published types leave it out.
type WithContent = ScrollView & { getInnerViewRef: () => View | null }

/** Brings a turn of the transcript into sight, once its place on the screen is known. */
export function useScrollToTurn() {
  const screen = useScreenScroll()
  const reduceMotion = useReduceMotion('recap')
  const views = useRef(new Map<number, View>())

  /** For the `ref` of a turn's view. */
  function registerTurn(index: number, view: View | null) {
    if (view) views.current.set(index, view)
    else views.current.delete(index)
  }

  function scrollToTurn(index: number, whenMeasured?: () => void) {
    const view = views.current.get(index)
    const list = screen?.current as WithContent | null | undefined
    if (view && list) scrollToView(list, view, !reduceMotion, whenMeasured)
  }

  return { registerTurn, scrollToTurn }
}

// By itself: a hook that catches errors is not kept from one drawing to the next, and every turn of a
// long transcript would be drawn anew with it.
function scrollToView(list: WithContent, view: View, animated: boolean, whenMeasured?: () => void) {
  try {
    const content = list.getInnerViewRef()
    if (!content) return
    view.measureLayout(
      content,
      (_left, top) => {
        whenMeasured?.()
        list.scrollTo({ y: Math.max(0, top - SCROLL_MARGIN), animated })
      },
      () => console.warn('[recap] could not measure a transcript line to scroll to it'),
    )
  } catch (error) {
    console.warn(`[recap] could not scroll to a transcript line: ${describeError(error)}`)
  }
}
