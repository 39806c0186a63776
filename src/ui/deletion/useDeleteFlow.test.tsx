import { act, renderHook } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { showAlert } from '@/platform/notices/alerts'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { leaveScreen } from '../stores/confirmDelete'
import { useDeleteFlow } from './useDeleteFlow'

let mockOffline = false
jest.mock('expo-router', () => ({
  useFocusEffect: (effect: () => void) => jest.requireActual('react').useEffect(effect, [effect]),
}))
jest.mock('@/platform/notices/alerts', () => ({ showAlert: jest.fn() }))
jest.mock('../stores/confirmDelete', () => ({ leaveScreen: jest.fn() }))
jest.mock('@/foundations/queries/connection', () => ({ useIsOffline: () => mockOffline }))

beforeEach(() => {
  mockOffline = false
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

function open(run: () => Promise<void>) {
  const { api, convex } = sampleBackend()
  return renderHook(
    () => useDeleteFlow({ label: 'deletePerson', failureTitle: 'Could not delete', run }),
    { wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }) },
  )
}

test.each([
  ['is done', () => Promise.resolve()],
  ['finds nothing left', () => Promise.reject(apiErrorFromProblem('not_found'))],
])('a deletion that %s runs once and leaves once', async (_how, outcome) => {
  const run = jest.fn(outcome)
  const { result, rerender } = open(run)
  await act(async () => {
    void result.current.start()
    void result.current.start()
    await settled()
  })
  expect(result.current.phase).toBe('deleted')
  rerender({})
  expect(run).toHaveBeenCalledTimes(1)
  expect(leaveScreen).toHaveBeenCalledTimes(1)
  expect(showAlert).not.toHaveBeenCalled()
})

test('a deletion that fails keeps the screen, tells why and can be tried again', async () => {
  const run = jest
    .fn()
    .mockRejectedValueOnce(apiErrorFromProblem('service_unavailable'))
    .mockResolvedValue(undefined)
  const { result, rerender } = open(run)
  mockOffline = true
  rerender({})
  await act(() => result.current.start())
  expect(run).not.toHaveBeenCalled()
  mockOffline = false
  rerender({})
  await act(() => result.current.start())
  expect(result.current.phase).toBe('idle')
  expect(leaveScreen).not.toHaveBeenCalled()
  expect(jest.mocked(showAlert).mock.calls).toEqual([
    [{ title: 'Could not delete', message: expect.stringMatching(/^No connection/) }],
    [{ title: 'Could not delete', message: expect.stringMatching(/^Orvo is busy/) }],
  ])
  await act(() => result.current.start())
  expect(result.current.phase).toBe('deleted')
})
