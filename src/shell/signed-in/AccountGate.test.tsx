import { act, render, screen } from '@testing-library/react-native'
import { AppState, Text } from 'react-native'

import { createConvexOrvoApi } from '@/foundations/api/orvoApi'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { AccountGate } from './AccountGate'

function openGate(viewer: ViewerReadiness) {
  const { convex } = sampleBackend({ timezone: 'Asia/Tokyo' })
  const api = createConvexOrvoApi(convex, async () => {}, viewer)
  const updates = jest.spyOn(convex, 'mutation')
  render(
    <AccountGate>
      <Text>The tabs</Text>
    </AccountGate>,
    { wrapper: signedIn(convex, { api, viewer }) },
  )
  return { api, updates }
}

test.each([
  ['account_deletion_pending', 'Refused', 'Your account is being deleted'],
  ['unauthenticated', 'DeletedIdentityError: gone', 'This account was deleted'],
  ['unauthenticated', 'Signed out', null],
] as const)('refused with %s, "%s"', async (problem, message, title) => {
  const viewer = new ViewerReadiness('pending')
  openGate(viewer)
  await act(async () =>
    viewer.set({ state: 'failed', error: apiErrorFromProblem(problem, message) }),
  )
  await act(settled)
  if (!title) {
    expect(screen.getByText('The tabs')).toBeTruthy()
    return
  }
  expect(screen.queryByText('The tabs')).toBeNull()
  expect(screen.getByText(title)).toBeTruthy()
  expect(screen.getByText('Sign out')).toBeTruthy()
  // The gate may open again, after a retry say.
  act(() => viewer.set({ state: 'ready' }))
  await act(settled)
  expect(screen.getByText('The tabs')).toBeTruthy()
})

test('the account follows the time zone of its phone, once', async () => {
  const changes: ((state: 'active') => void)[] = []
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
    changes.push(listener as (state: 'active') => void)
    return { remove: () => void changes.splice(changes.indexOf(listener as never), 1) } as never
  })
  const { api, updates } = openGate(new ViewerReadiness('ready'))
  const here = new Intl.DateTimeFormat().resolvedOptions().timeZone
  await act(settled)
  expect((await api.getMe()).user.timezone).toBe(here)

  // Coming back to the app twice where nothing has changed asks for nothing more.
  await act(async () => {
    changes.forEach((changed) => changed('active'))
    changes.forEach((changed) => changed('active'))
    await settled()
  })
  expect(updates).toHaveBeenCalledTimes(1)
})
