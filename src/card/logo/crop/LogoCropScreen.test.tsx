import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { State } from 'react-native-gesture-handler'
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils'

import { LogoCropScreen } from './LogoCropScreen'

jest.mock('react-native-worklets', () => jest.requireActual('react-native-worklets/src/mock'))
jest.mock('react-native-reanimated', () => {
  const mock = jest.requireActual('react-native-reanimated/mock')
  return { ...mock, __esModule: true, default: mock.default, makeMutable: mock.useSharedValue }
})

const image = { uri: 'file:///photo.jpg', width: 4032, height: 3024 }

test('on a phone a photo is zoomed by hand or by a screen reader, and goes back by two taps', () => {
  const onUse = jest.fn()
  render(
    <LogoCropScreen image={image} noun="photo" note={null} onCancel={() => {}} onUse={onUse} />,
  )
  const part = () => {
    fireEvent.press(screen.getByRole('button', { name: 'Use photo' }))
    return onUse.mock.lastCall[0]
  }
  const start = { originX: 504, originY: 0, width: 3024, height: 3024 }
  expect(part()).toEqual(start)

  const stage = screen.getByLabelText('Photo zoom')
  const step = (actionName: string) =>
    fireEvent(stage, 'accessibilityAction', { nativeEvent: { actionName } })
  step('increment')
  const closer = part()
  expect(closer.width).toBeLessThan(3024)
  for (let count = 0; count < 8; count++) step('increment')
  expect(part().width).toBe(756)

  act(() =>
    fireGestureHandler(getByGestureTestId('crop-reset'), [
      { state: State.BEGAN },
      { state: State.ACTIVE },
      { state: State.END },
    ]),
  )
  expect(part()).toEqual(start)
})
