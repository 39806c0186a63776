import { act, renderHook } from '@testing-library/react-native'
import { AppState, type AppStateStatus } from 'react-native'

import { CLOCK_REFRESH_MS, useNow } from './useNow'
import { useUserZone } from './useUserZone'

const mockMe = { current: {} }
jest.mock('@/foundations/account/useMe', () => ({ useMe: () => mockMe.current }))

afterEach(() => {
  jest.restoreAllMocks()
  jest.useRealTimers()
})

test('the clock renews every quarter of an hour and when the app comes back', () => {
  jest.useFakeTimers({ now: new Date('2026-03-01T23:50:00Z') })
  let changeAppState: (state: AppStateStatus) => void = () => {}
  const remove = jest.fn()
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    changeAppState = listener
    return { remove }
  })
  const { result, unmount } = renderHook(() => useNow())
  const shown = () => result.current.toISOString().slice(11, 16)

  act(() => jest.advanceTimersByTime(CLOCK_REFRESH_MS))
  expect(shown()).toBe('00:05')
  jest.setSystemTime(new Date('2026-03-02T08:00:00Z'))
  act(() => changeAppState('background'))
  expect(shown()).toBe('00:05')
  act(() => changeAppState('active'))
  expect(shown()).toBe('08:00')

  unmount()
  expect(remove).toHaveBeenCalled()
  expect(jest.getTimerCount()).toBe(0)
})

test('days are read in the zone of the account, else in the zone of the device, and why', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const deviceZone = Intl.DateTimeFormat().resolvedOptions().timeZone
  const account = (timezone: string) => ({ user: { timezone } })
  const show = (me: object) => {
    mockMe.current = me
    rerender({})
    const { zone, source, fallback } = result.current
    return [zone, source, fallback]
  }
  mockMe.current = { status: 'loading', data: null }
  const { result, rerender } = renderHook(() => useUserZone())

  expect(show({ status: 'loading', data: null })).toEqual([deviceZone, 'device', 'loading'])
  expect(show({ status: 'error', data: null })).toEqual([deviceZone, 'device', 'error'])
  const lisbon = account('Europe/Lisbon')
  expect(show({ status: 'success', data: lisbon })).toEqual(['Europe/Lisbon', 'user', null])
  expect(show({ status: 'error', data: lisbon })).toEqual(['Europe/Lisbon', 'user', null])
  expect(warn).not.toHaveBeenCalled()
  const mars = account('Mars/Olympus')
  expect(show({ status: 'success', data: mars })).toEqual([deviceZone, 'device', 'unknown_zone'])
  show({ status: 'success', data: { ...mars } })
  expect(warn).toHaveBeenCalledTimes(1)
})
