import { act, fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { Platform, View } from 'react-native'

import { sheetMotion } from '../sheet/Sheet'
import { actionMenuSnapshot, showActionMenu } from '../stores/actionMenu'
import { appSheetSnapshot, showAppSheet } from '../stores/appSheet'
import { resetOpenStores } from '../stores/resetOpenStores'
import { promptForText, textPromptSnapshot } from '../stores/textPrompt'
import { ActionMenuHost } from './ActionMenuHost'
import { AppSheetHost } from './AppSheetHost'
import { ModalRouteHosts } from './ModalRouteHosts'
import { TextPromptHost } from './TextPromptHost'

beforeEach(() => {
  jest.useFakeTimers()
  jest.replaceProperty(Platform, 'OS', 'android')
  sheetMotion.animate = false
})
afterEach(() => {
  act(resetOpenStores)
  sheetMotion.animate = true
  jest.useRealTimers()
})

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }))

test('a menu is gone before its action runs', () => {
  render(<ActionMenuHost />)
  const seen: unknown[] = []
  const onPress = () => seen.push(actionMenuSnapshot())
  act(() => showActionMenu([{ label: 'Rename', onPress }], 'Garden plan'))
  press('Cancel')
  expect(seen).toEqual([])
  act(() => showActionMenu([{ label: 'Rename', onPress }]))
  press('Rename')
  expect(seen).toEqual([null])
  expect(screen.queryByText('Rename')).toBeNull()
})

test('on iOS the action waits until the menu has left the screen', () => {
  jest.replaceProperty(Platform, 'OS', 'ios')
  render(<ActionMenuHost />)
  const onPress = jest.fn()
  act(() => showActionMenu([{ label: 'Rename', onPress }]))
  press('Rename')
  expect(onPress).not.toHaveBeenCalled()
  act(() => jest.advanceTimersByTime(sheetMotion.dismissWaitMs))
  expect(onPress).toHaveBeenCalledTimes(1)
})

test('a question is saved once, as typed, and the same question can be asked again', async () => {
  render(<TextPromptHost />)
  // The phone's answer about motion comes in.
  await act(async () => {})
  const saved: string[] = []
  const ask = () =>
    act(() =>
      promptForText({ title: 'Title', defaultValue: 'Plan', onSave: (text) => saved.push(text) }),
    )
  ask()
  const field = screen.getByDisplayValue('Plan')
  const save = screen.getByRole('button', { name: 'Save' })
  fireEvent.changeText(field, '')
  fireEvent(field, 'submitEditing')
  fireEvent.press(save)
  expect(saved).toEqual([''])

  ask()
  // A second one that replaces the first before anybody answered.
  ask()
  press('Save')
  expect(saved).toEqual(['', 'Plan'])
})

test('a sheet moves into the modal route that opens over it, and goes with that route', () => {
  const app = (route?: ReactNode) => (
    <View>
      <AppSheetHost />
      {route}
    </View>
  )
  render(app())
  const onPress = jest.fn()
  act(() => showAppSheet({ title: 'Send as', rows: [{ label: 'Studio', onPress }] }))
  expect(screen.getAllByText('Send as')).toHaveLength(1)

  screen.rerender(app(<ModalRouteHosts />))
  expect(screen.getAllByText('Send as')).toHaveLength(1)
  screen.rerender(app())
  expect(appSheetSnapshot()).toBeNull()
  expect(onPress).not.toHaveBeenCalled()
})

test('nothing of one account stays open for the next', () => {
  act(() => {
    showActionMenu([{ label: 'Delete Mara', onPress: () => {} }])
    promptForText({ title: 'Rename Mara', onSave: () => {} })
    showAppSheet({ title: 'Share with Mara', rows: [] })
    resetOpenStores()
  })
  expect([actionMenuSnapshot(), textPromptSnapshot(), appSheetSnapshot()]).toEqual([
    null,
    null,
    null,
  ])
})
