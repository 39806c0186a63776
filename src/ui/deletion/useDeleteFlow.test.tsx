import { act, fireEvent } from '@testing-library/react-native'
import { router, Stack, Tabs, useLocalSearchParams } from 'expo-router'
import { renderRouter, screen } from 'expo-router/testing-library'
import { Text } from 'react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { showAlert } from '@/platform/notices/alerts'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'

import { forgetDeletedRecords } from './deletedRecords'
import { useDeleteFlow } from './useDeleteFlow'

jest.mock('@/platform/notices/alerts', () => ({ showAlert: jest.fn() }))

beforeEach(() => {
  jest.useFakeTimers()
  forgetDeletedRecords()
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

const pass = () => act(() => jest.advanceTimersByTimeAsync(500))
async function go(move: () => void) {
  act(move)
  await pass()
}

/** Two tabs, each with a list and with pages of people above it. */
async function open(run: () => Promise<void>) {
  const { api, convex } = sampleBackend()
  function PersonPage() {
    const { id } = useLocalSearchParams<{ id: string }>()
    const record = { kind: 'person', id } as const
    const { phase, start } = useDeleteFlow({
      record,
      label: 'deletePerson',
      failureTitle: 'Not deleted',
      run,
    })
    const pressTwice = () => void Promise.all([start(), start()])
    return <Text onPress={pressTwice}>{`${id} ${phase}`}</Text>
  }
  const List = () => null
  const app = renderRouter(
    {
      _layout: () => <Tabs />,
      'one/_layout': () => <Stack />,
      'one/index': List,
      'one/[id]': PersonPage,
      'two/_layout': () => <Stack />,
      'two/index': List,
      'two/[id]': PersonPage,
    },
    {
      initialUrl: '/one',
      wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }),
    },
  )
  await pass()
  return {
    convex,
    path: app.getPathname,
    deleteAnn: () => go(() => fireEvent.press(screen.getByText('ann idle'))),
  }
}

test.each([
  ['is done', () => Promise.resolve()],
  ['finds nothing left', () => Promise.reject(apiErrorFromProblem('not_found'))],
])('a deletion that %s runs once and leaves once', async (_how, outcome) => {
  const run = jest.fn(outcome)
  const { path, deleteAnn } = await open(run)
  await go(() => router.push('/one/ben'))
  await go(() => router.push('/one/ann'))
  await deleteAnn()
  expect(path()).toBe('/one/ben')
  expect(run).toHaveBeenCalledTimes(1)
  expect(showAlert).not.toHaveBeenCalled()
})

test('a deletion that fails keeps the screen, tells why and can be tried again', async () => {
  const run = jest
    .fn()
    .mockRejectedValueOnce(apiErrorFromProblem('service_unavailable'))
    .mockResolvedValue(undefined)
  const { path, deleteAnn, convex } = await open(run)
  await go(() => router.push('/one/ann'))
  act(() => convex.setConnected(false))
  await deleteAnn()
  expect(run).not.toHaveBeenCalled()
  act(() => convex.setConnected(true))
  await deleteAnn()
  expect(path()).toBe('/one/ann')
  expect(jest.mocked(showAlert).mock.lastCall).toEqual([
    { title: 'Not deleted', message: expect.stringMatching(/^Orvo is busy/) },
  ])
  await deleteAnn()
  expect(path()).toBe('/one')
})

test('what is deleted in one tab leaves the other as soon as the user is back there', async () => {
  const { path, deleteAnn } = await open(async () => {})
  await go(() => router.push('/one/ann'))
  // This tab has no list beneath its page yet.
  await go(() => router.navigate('/two/ann'))
  await deleteAnn()
  expect(path()).toBe('/two')
  await go(() => router.navigate('/one/ann'))
  expect(path()).toBe('/one')
})
