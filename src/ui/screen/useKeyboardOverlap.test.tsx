import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { Dimensions, Keyboard, type KeyboardEvent, Platform, type View } from 'react-native'
import { SafeAreaFrameContext } from 'react-native-safe-area-context'

import { useKeyboardOverlap } from './useKeyboardOverlap'

afterEach(() => jest.restoreAllMocks())

// The window is 844 high, and the keyboard takes 336 of it. A sheet of an iPhone begins at 62.
test.each([
  ['an iPhone’s sheet', 'ios', { sheet: 782, pageY: 0, height: 782, inWindow: 0 }, 336],
  [
    'below the title of an iPhone’s sheet',
    'ios',
    { sheet: 782, pageY: 50, height: 732, inWindow: 50 },
    336,
  ],
  ['an iPhone’s whole window', 'ios', { sheet: 844, pageY: 100, height: 744, inWindow: 100 }, 336],
  ['above something else', 'ios', { sheet: 844, pageY: 100, height: 700, inWindow: 100 }, 292],
  // There `measureInWindow` takes off the status bar.
  ['Android', 'android', { sheet: 844, pageY: 40, height: 804, inWindow: 0 }, 336],
] as const)('the keyboard covers nothing in %s', (_where, os, place, overlap) => {
  jest.replaceProperty(Platform, 'OS', os)
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 390, height: 844, scale: 3, fontScale: 1 })
  const heard = new Map<string, (event: KeyboardEvent) => void>()
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
    heard.set(name, listener)
    return { remove: () => heard.delete(name) } as never
  })
  jest.spyOn(Keyboard, 'scheduleLayoutAnimation').mockImplementation(() => {})
  const frame = { x: 0, y: 0, width: 390, height: place.sheet }
  const wrapper = ({ children }: { children: ReactNode }) => (
    <SafeAreaFrameContext.Provider value={frame}>{children}</SafeAreaFrameContext.Provider>
  )
  const { result } = renderHook(useKeyboardOverlap, { wrapper })
  const { pageY, height, inWindow } = place
  result.current.ref.current = {
    measure: (tell) => tell(0, 0, 390, height, 0, pageY),
    measureInWindow: (tell) => tell(0, inWindow, 390, height),
  } as View
  const endCoordinates = { screenX: 0, screenY: 508, width: 390, height: 336 }
  act(() => {
    const shows = os === 'ios' ? 'keyboardWillChangeFrame' : 'keyboardDidShow'
    heard.get(shows)?.({ endCoordinates } as KeyboardEvent)
  })
  expect(result.current.overlap).toBe(overlap)
})
