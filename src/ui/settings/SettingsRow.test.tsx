import { render, screen } from '@testing-library/react-native'
import { Dimensions, StyleSheet } from 'react-native'

import { SettingsRow } from './SettingsRow'

test.each([
  ['in a usual window', 340, 1.29, 'right'],
  ['with large text', 340, 1.3, undefined],
  ['in a narrow window', 339, 1, undefined],
])('a value stands at the end of its row %s only if it fits', (_name, width, fontScale, align) => {
  Dimensions.set({ window: { width, height: 800, scale: 2, fontScale } })
  render(<SettingsRow label="Time" value="6:30 pm" />)
  expect(StyleSheet.flatten(screen.getByText('6:30 pm').props.style).textAlign).toBe(align)
})

test('a busy row says so in place of its label and still takes presses', () => {
  render(<SettingsRow label="Sign out" busy accessibilityLabel="Sign out" onPress={() => {}} />)
  expect(screen.getByRole('button', { name: 'Sign out', busy: true })).toBeEnabled()
  expect(screen.queryByText('Sign out')).toBeNull()
})
