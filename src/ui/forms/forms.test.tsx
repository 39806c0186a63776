import { fireEvent, render, screen, within } from '@testing-library/react-native'
import { Dimensions } from 'react-native'

import { AppText } from '../text/AppText'
import { colors } from '../theme/tokens'
import { FormGroup } from './FormGroup'
import { FormRow } from './FormRow'
import { FormTextRow } from './FormTextRow'
import { TextField } from './TextField'

const phone = Dimensions.get('window')
const useFontScale = (fontScale: number) =>
  Dimensions.set({ window: { ...phone, fontScale }, screen: { ...phone, fontScale } })
afterEach(() => Dimensions.set({ window: phone, screen: phone }))

test('the hint of a pressable row is no part of its button', () => {
  const press = jest.fn()
  const { rerender } = render(<FormRow label="Calendars" hint="Titles only" onPress={press} />)
  const row = screen.getByRole('button', { name: 'Calendars' })
  expect(within(row).queryByText('Titles only')).toBeNull()
  fireEvent.press(row)
  rerender(<FormRow label="Calendars" hint="Titles only" onPress={press} disabled />)
  fireEvent.press(screen.getByRole('button', { name: 'Calendars' }))
  expect(press).toHaveBeenCalledTimes(1)
  expect(screen.getByRole('button')).toBeDisabled()
})

test.each([
  ['a row', FormTextRow],
  ['a field', TextField],
])('%s with an error shows and speaks that in place of the hint', (_what, Input) => {
  render(<Input label="Card" prefix="orvo/" error="Taken" hint="Yours" value="ada" />)
  const input = screen.getByLabelText('Card')
  expect(input).toHaveStyle({ borderColor: colors.light.bad })
  expect(input.props.accessibilityHint).toBe('After orvo/. Taken')
  expect(screen.getByText('Taken')).toBeOnTheScreen()
  expect(screen.queryByText('Yours')).toBeNull()
})

test('typed text begins where its prefix ends', () => {
  render(<TextField label="Site" prefix="https://" value="ada" />)
  const prefix = screen.getByText('https://', { includeHiddenElements: true })
  fireEvent(prefix, 'layout', { nativeEvent: { layout: { width: 51.2 } } })
  expect(screen.getByLabelText('Site')).toHaveStyle({ paddingStart: 12 + 52 })
})

test('a large font size moves the label above its box', () => {
  useFontScale(1.29)
  const { unmount } = render(<FormTextRow label="Name" />)
  expect(screen.getByText('Name')).toHaveStyle({ width: 96 })
  unmount()
  useFontScale(1.3)
  render(<FormTextRow label="Name" />)
  expect(screen.getByText('Name')).not.toHaveStyle({ width: 96 })
})

test('a group draws lines only between the rows it has', () => {
  render(
    <FormGroup>
      {null}
      <AppText>One</AppText>
      {false}
      <AppText>Two</AppText>
    </FormGroup>,
  )
  const group = screen.toJSON() as { children: { type: string }[] }
  expect(group.children.map(({ type }) => type)).toEqual(['Text', 'View', 'Text'])
})
