/*
 * Renders the sync hook and the health banner together on the browser's notifications module, then
 * lets the viewer fail with a server error. The banner has to stay empty even then.
 */
import { act, render, screen } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { ReminderHealthBanner } from './ReminderHealthBanner'
import { useReminderSync } from './useReminderSync'

// Jest lifts this call above the imports, so the modules imported above already load with the
// browser's notifications.
jest.mock('@/platform/notices/notifications', () =>
  jest.requireActual('@/platform/notices/notifications.web'),
)

function Area() {
  useReminderSync()
  return <ReminderHealthBanner />
}

test('a browser, where no reminder rings, never warns that some may not', async () => {
  const { convex, api } = sampleBackend()
  const viewer = new ViewerReadiness('ready')
  render(<Area />, { wrapper: signedIn(convex, { api, viewer }) })
  await act(async () => {
    viewer.set({ state: 'failed', error: new OrvoApiError('server', 'busy') })
    await settled()
  })
  expect(screen.toJSON()).toBeNull()
})
