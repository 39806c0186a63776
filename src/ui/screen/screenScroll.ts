import { type RefObject, createContext, use, useEffect, useEffectEvent } from 'react'
import { Platform, type ScrollView, type ScrollViewProps } from 'react-native'

export type ScrollPosition = { y: number; viewportHeight: number; contentHeight: number }

export type ScrollEvents = ReturnType<typeof createScrollEvents>
type ScreenScroll = { handle: RefObject<ScrollView | null>; events: ScrollEvents }

export const ScreenScrollContext = createContext<ScreenScroll | null>(null)

// A browser never tells of a drag. A hand on the wheel or the glass is one, until it rests.
const WEB_SCROLL_REST_MS = 250

/** Who listens to one screen's scrolling, and how they are told. */
export function createScrollEvents() {
  const userScrollListeners = new Set<() => void>()
  const positionListeners = new Set<(position: ScrollPosition) => void>()
  let lastMoveAt = -Infinity

  // Copies: a listener may leave, or bring another, while it is called.
  const userScrolled = () => [...userScrollListeners].forEach((listener) => listener())

  function handMoved() {
    const now = Date.now()
    if (now - lastMoveAt > WEB_SCROLL_REST_MS) userScrolled()
    lastMoveAt = now
  }

  return {
    userScrollListeners,
    positionListeners,
    moved: (position: ScrollPosition) =>
      [...positionListeners].forEach((listener) => listener(position)),
    handProps: (Platform.OS === 'web'
      ? { onWheel: handMoved, onTouchMove: handMoved }
      : { onScrollBeginDrag: userScrolled }) as ScrollViewProps,
  }
}

/** The scroll view of the screen around the caller; read its current value when you need it. */
export const useScreenScroll = (): RefObject<ScrollView | null> | null =>
  use(ScreenScrollContext)?.handle ?? null

/** Hears each time the person starts to scroll the screen by hand, never a scroll made by code. */
export function useScreenUserScroll(listener: () => void) {
  const listeners = use(ScreenScrollContext)?.events.userScrollListeners
  const tell = useEffectEvent(listener)
  useEffect(() => {
    if (!listeners) return
    const entry = () => tell()
    listeners.add(entry)
    return () => {
      listeners.delete(entry)
    }
  }, [listeners])
}

/** Hears every scroll of the screen around the caller while its `scrollEvents` is on. */
export function useScreenScrollPosition(listener: (position: ScrollPosition) => void) {
  const listeners = use(ScreenScrollContext)?.events.positionListeners
  const tell = useEffectEvent(listener)
  useEffect(() => {
    if (!listeners) return
    const entry = (position: ScrollPosition) => tell(position)
    listeners.add(entry)
    return () => {
      listeners.delete(entry)
    }
  }, [listeners])
}
