import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { DailyNudgeSetting } from './DailyNudgeSetting'

test('the nudge is switched on, moved by half hours, and says when it cannot ring', async () => {
  const { convex, api } = sampleBackend()
  render(<DailyNudgeSetting scheduler={{ permission: async () => 'denied' }} />, {
    wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }),
  })
  await act(settled)
  expect(screen.queryByText('Time')).toBeNull()

  fireEvent(screen.getByLabelText('Daily nudge'), 'valueChange', true)
  await act(settled)
  expect(screen.getByLabelText('Nudge time 6:30 pm')).toBeTruthy()
  expect(screen.getByText('Open Settings')).toBeTruthy()

  fireEvent.press(screen.getByLabelText('Earlier nudge'))
  await act(settled)
  expect(screen.getByLabelText('Nudge time 6:00 pm')).toBeTruthy()

  fireEvent(screen.getByLabelText('Daily nudge'), 'valueChange', false)
  await act(settled)
  expect(screen.queryByText('Open Settings')).toBeNull()
})
