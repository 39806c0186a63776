import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native'
import { AccessibilityInfo, View } from 'react-native'

import type { UserZone } from '@/foundations/time/useUserZone'

import { colors } from '../theme/tokens'
import { Button } from './Button'
import { DeviceZoneNote } from './DeviceZoneNote'
import { Segmented, nextSegmentIndex } from './Segmented'
import { useReduceMotion } from './useReduceMotion'

test('a busy button says so and cannot be pressed again', () => {
  const press = jest.fn()
  const { rerender } = render(<Button label="Save" onPress={press} />)
  const button = screen.getByRole('button', { name: 'Save' })
  fireEvent.press(button)
  rerender(<Button label="Save" onPress={press} loading />)
  fireEvent.press(button)
  expect(press).toHaveBeenCalledTimes(1)
  expect(button).toBeDisabled()
  expect(button).toBeBusy()
})

test('a small button can be touched in a band 44 high', () => {
  render(<Button label="Add" size="small" />)
  const button = screen.getByRole('button')
  expect(button).toHaveStyle({ minHeight: 36 })
  expect(button.props.hitSlop).toEqual({ top: 4, bottom: 4 })
})

test('a mark takes the colour of a hand-off button and keeps its own elsewhere', () => {
  const Mark = ({ color = 'own' }: { color?: string }) => (
    <View testID="mark" accessibilityLabel={color} />
  )
  const { rerender } = render(<Button label="Mail" variant="mail" icon={<Mark />} />)
  expect(screen.getByTestId('mark').props.accessibilityLabel).toBe(colors.light.onMail)
  rerender(<Button label="Mail" icon={<Mark />} />)
  expect(screen.getByTestId('mark').props.accessibilityLabel).toBe('own')
})

test('segments report what was pressed, also the chosen one, until disabled', () => {
  const chosen = jest.fn()
  const options = [
    { value: 'week', label: 'Week' },
    { value: 'month', label: 'Month' },
  ]
  const segments = (disabled: boolean) => (
    <Segmented
      accessibilityLabel="Range"
      options={options}
      value="week"
      onChange={chosen}
      disabled={disabled}
    />
  )
  const { rerender } = render(segments(false))
  expect(screen.getByRole('radio', { name: 'Week' })).toBeChecked()
  fireEvent.press(screen.getByRole('radio', { name: 'Month' }))
  fireEvent.press(screen.getByRole('radio', { name: 'Week' }))
  rerender(segments(true))
  fireEvent.press(screen.getByRole('radio', { name: 'Month' }))
  expect(chosen.mock.calls).toEqual([['month'], ['week']])
  expect(screen.getByRole('radio', { name: 'Month' })).toBeDisabled()
})

test.each([
  ['ArrowRight', 2, 3, 0],
  ['ArrowUp', 0, 3, 2],
  ['End', 0, 3, 2],
  ['Home', 2, 3, 0],
  ['ArrowDown', 0, 1, 0],
  ['a', 0, 3, null],
])('%s on segment %i of %i goes to %p', (key, index, count, next) => {
  expect(nextSegmentIndex(key, index, count)).toBe(next)
})

test('Reduce Motion is followed while the asker is on screen, and no longer', async () => {
  let answer = (_reduced: boolean) => {}
  let change = (_reduced: boolean) => {}
  const remove = jest.fn()
  jest
    .spyOn(AccessibilityInfo, 'isReduceMotionEnabled')
    .mockReturnValue(new Promise((resolve) => (answer = resolve)))
  jest.spyOn(AccessibilityInfo, 'addEventListener').mockImplementation(((
    _event: string,
    listener: typeof change,
  ) => {
    change = listener
    return { remove }
  }) as never)
  const { result, unmount } = renderHook(() => useReduceMotion('sheet'))
  expect(result.current).toBe(false)
  await act(async () => answer(true))
  expect(result.current).toBe(true)
  act(() => change(false))
  expect(result.current).toBe(false)
  unmount()
  expect(remove).toHaveBeenCalled()
})

test.each([
  ['user', null, null],
  ['device', 'loading', null],
  ['device', 'error', /^Days are shown in this iPhone's time zone: .* could not be loaded\./],
  ['device', 'unknown_zone', /is not one this iPhone knows\.$/],
] as const)('days in the zone of the %s (%s) are explained by %p', (source, fallback, text) => {
  render(<DeviceZoneNote userZone={{ source, fallback } as UserZone} />)
  if (text) expect(screen.getByText(text)).toBeOnTheScreen()
  else expect(screen.toJSON()).toBeNull()
})
