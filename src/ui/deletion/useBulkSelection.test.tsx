import { act, renderHook } from '@testing-library/react-native'
import { Alert, type AlertButton } from 'react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'

import { type BulkSelectionOptions, useBulkSelection } from './useBulkSelection'

let leaveFocus: () => void
jest.mock('expo-router', () => {
  const { useEffect } = jest.requireActual('react')
  return {
    useFocusEffect: (effect: () => () => void) =>
      useEffect(() => {
        leaveFocus = effect()
      }, [effect]),
  }
})

let alert: jest.SpyInstance
beforeEach(() => {
  alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => jest.restoreAllMocks())

const lastAlert = () => alert.mock.lastCall as [string, string, AlertButton[]]

function open(given: Partial<BulkSelectionOptions> = {}) {
  const { api, convex } = sampleBackend()
  const deleteOne = jest.fn(async (_api: unknown, _id: string) => {})
  const initialProps: BulkSelectionOptions = {
    shownIds: ['1', '2', '3', '4', '5'],
    op: 'bulkDeleteThing',
    deleteOne,
    confirmTitle: (count) => `Delete ${count}?`,
    confirmBody: () => 'Gone for good.',
    failureTitle: (count) => `Could not delete ${count}`,
    ...given,
  }
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  const hook = renderHook(useBulkSelection, { initialProps, wrapper })
  const selection = () => hook.result.current
  const pick = (...ids: string[]) => {
    act(() => selection().begin())
    act(() => ids.forEach((id) => selection().toggle(id)))
  }
  const confirm = async () => {
    act(() => selection().deleteSelected())
    const answer = lastAlert()[2].find(({ text }) => text === 'Delete')
    await act(async () => answer?.onPress?.())
  }
  const show = (changes: Partial<BulkSelectionOptions>) =>
    hook.rerender({ ...initialProps, ...changes })
  return { selection, pick, confirm, show, deleteOne, convex }
}

test('only shown rows count, and a hidden one comes back with its mark', async () => {
  const { selection, pick, confirm, show, deleteOne } = open()
  pick('1', '2', '3')
  show({ shownIds: ['3', '1'] })
  expect(selection().selectedIds).toEqual(['3', '1'])
  expect(selection().allSelected).toBe(true)
  show({})
  expect(selection().count).toBe(3)

  show({ shownIds: ['2', '4'] })
  act(() => selection().toggleAll())
  await confirm()
  expect(deleteOne.mock.calls.map(([, id]) => id)).toEqual(['2', '4'])
  expect(selection().active).toBe(false)
})

test('one already gone counts as deleted; without a connection the rest is not tried', async () => {
  const { selection, pick, confirm, deleteOne } = open()
  deleteOne.mockImplementation(async (_api, id) => {
    if (id === '2') throw new OrvoApiError('not_found')
    if (id === '4') throw new OrvoApiError('network')
  })
  pick('1', '2', '3', '4', '5')
  await confirm()
  expect(deleteOne).toHaveBeenCalledTimes(4)
  expect(lastAlert().slice(0, 2)).toEqual([
    'Could not delete 2',
    '3 deleted, 2 not deleted. No connection. Check your network and try again.',
  ])
  expect(selection().selectedIds).toEqual(['4', '5'])
})

test('offline nothing is sent and nothing is unpicked', async () => {
  const { selection, pick, confirm, deleteOne, convex } = open()
  pick('1')
  act(() => convex.setConnected(false))
  await confirm()
  expect(deleteOne).not.toHaveBeenCalled()
  expect(lastAlert()[0]).toBe('Could not delete 1')
  expect(selection().count).toBe(1)
})

test('a deletion goes on when its screen is left, and ends the selection even if it fails', async () => {
  const { selection, pick, confirm, deleteOne } = open()
  let fail = (_error: Error) => {}
  deleteOne.mockReturnValueOnce(new Promise((_done, reject) => (fail = reject)))
  pick('1', '2')
  await confirm()
  act(() => {
    selection().end()
    selection().toggle('3')
    leaveFocus()
  })
  expect(selection()).toMatchObject({ active: true, deleting: true, count: 2 })
  await act(async () => fail(new OrvoApiError('validation')))
  expect(deleteOne).toHaveBeenCalledTimes(2)
  expect(selection()).toMatchObject({ active: false, deleting: false })
})

test('what is picked in one scope is never deleted in the next', async () => {
  const { selection, pick, show, deleteOne } = open({ scopeGeneration: 1 })
  pick('1', 'not shown')
  expect(selection().count).toBe(1)
  act(() => selection().deleteSelected())
  const answer = lastAlert()[2].find(({ text }) => text === 'Delete')
  show({ scopeGeneration: 2 })
  expect(selection()).toMatchObject({ active: true, count: 0 })
  await act(async () => answer?.onPress?.())
  expect(deleteOne).not.toHaveBeenCalled()
  show({ scopeGeneration: 2, onScreen: false })
  expect(selection().active).toBe(false)
})
