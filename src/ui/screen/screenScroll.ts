import { type RefObject, createContext, createRef, use, useEffect, useEffectEvent } from 'react'
import { Platform, type ScrollView, type ScrollViewProps } from 'react-native'

export type ScrollPosition = { y: number; viewportHeight: number; contentHeight: number }

type ScreenScroll = {
  handle: RefObject<ScrollView | null>
  userScrollListeners: Set<() => void>
  positionListeners: Set<(position: ScrollPosition) => void>
  userScrolled: () => void
  moved: (position: ScrollPosition) => void
}

export const ScreenScrollContext = createContext<ScreenScroll | null>(null)

export function createScreenScroll(): ScreenScroll {
  const userScrollListeners: ScreenScroll['userScrollListeners'] = new Set()
  const positionListeners: ScreenScroll['positionListeners'] = new Set()
  return {
    handle: createRef<ScrollView>(),
    userScrollListeners,
    positionListeners,
    // Copies: a listener may leave, or bring another, while it is called.
    userScrolled: () => [...userScrollListeners].forEach((listener) => listener()),
    moved: (position) => [...positionListeners].forEach((listener) => listener(position)),
  }
}

// A browser never tells of a drag. A hand on the wheel or the glass is one, until it rests.
const WEB_SCROLL_REST_MS = 250

export function userScrollProps(userScrolled: () => void): ScrollViewProps {
  if (Platform.OS !== 'web') return { onScrollBeginDrag: userScrolled }
  let lastMoveAt = -Infinity
  const moved = () => {
    const now = Date.now()
    if (now - lastMoveAt > WEB_SCROLL_REST_MS) userScrolled()
    lastMoveAt = now
  }
  return { onWheel: moved, onTouchMove: moved } as ScrollViewProps
}

/** The scroll view of the screen around the caller; read its current value when you need it. */
export const useScreenScroll = (): RefObject<ScrollView | null> | null =>
  use(ScreenScrollContext)?.handle ?? null

/** Hears each time the person starts to scroll the screen by hand, never a scroll made by code. */
export function useScreenUserScroll(listener: () => void) {
  const listeners = use(ScreenScrollContext)?.userScrollListeners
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
  const listeners = use(ScreenScrollContext)?.positionListeners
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
