import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet, Text, View } from 'react-native'

import { colors, radius } from '../theme/tokens'
import { ListRow } from './ListRow'
import { Panel, PanelStack, SurfaceProvider } from './Panel'
import { SelectionBar, SelectionHeaderActions } from './Selection'

test('only a checkbox tells whether it is checked, and a disabled row does nothing', () => {
  const onPress = jest.fn()
  render(
    <View>
      <ListRow accessibilityRole="checkbox" accessibilityLabel="Mara" onPress={onPress}>
        {null}
      </ListRow>
      <ListRow
        accessibilityLabel="Jonas"
        accessibilityState={{ checked: true, selected: true }}
        onPress={onPress}
        disabled
      >
        {null}
      </ListRow>
    </View>,
  )
  expect(screen.getByLabelText('Mara').props.accessibilityState).toMatchObject({ checked: false })
  const jonas = screen.getByRole('button', { name: 'Jonas' })
  expect(jonas.props.accessibilityState.checked).toBeUndefined()
  expect(jonas.props.accessibilityState.selected).toBe(true)
  fireEvent.press(jonas)
  expect(onPress).not.toHaveBeenCalled()
})

test('a panel looks as the place it stands in asks for', () => {
  const panel = (name: string) => (
    <Panel>
      <Text>{name}</Text>
    </Panel>
  )
  render(
    <>
      {panel('on the page')}
      <Panel variant="card">
        <Panel variant="plain">{panel('in a card')}</Panel>
      </Panel>
      <PanelStack>{panel('in a stack')}</PanelStack>
      <SurfaceProvider value="overlay">{panel('in a sheet')}</SurfaceProvider>
    </>,
  )
  function look(name: string) {
    let box = screen.getByText(name).parent
    while (box && String(box.type) !== 'View') box = box.parent
    return StyleSheet.flatten(box?.props.style)
  }
  expect(look('on the page')).toMatchObject({ backgroundColor: colors.light.panel })
  expect(look('in a card')).toMatchObject({
    backgroundColor: colors.light.canvas,
    borderRadius: radius.md,
  })
  expect(look('in a stack').backgroundColor).toBeUndefined()
  expect(look('in a sheet')).toMatchObject({ borderTopColor: colors.light.line })
})

test('selecting offers only what can be done now', () => {
  const header = { noun: 'people', allSelected: false, busy: false }
  const actions = { onBegin: jest.fn(), onEnd: jest.fn(), onToggleAll: jest.fn() }
  render(<SelectionHeaderActions {...header} {...actions} active={false} empty />)
  expect(screen.queryByRole('button')).toBeNull()
  screen.rerender(<SelectionHeaderActions {...header} {...actions} active empty />)
  expect(screen.getByRole('button', { name: 'Select all people' })).toBeDisabled()
  expect(screen.getByRole('button', { name: 'Done selecting' })).toBeEnabled()

  render(<SelectionBar count={0} deleting={false} onDelete={jest.fn()} />)
  expect(screen.getByText('Tap a row to select it')).toBeVisible()
  expect(screen.getByRole('button', { name: 'Delete' })).toBeDisabled()
  screen.rerender(<SelectionBar count={3} deleting onDelete={jest.fn()} />)
  expect(screen.getByText('Deleting…')).toBeVisible()
  expect(screen.getByRole('button', { name: 'Delete 3 selected' })).toBeBusy()
})
