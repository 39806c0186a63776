import { act, screen } from '@testing-library/react-native'
import { renderRouter } from 'expo-router/testing-library'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { signedIn } from '@/sample-backend/testing/signedIn'

import { TodayScreen } from './TodayScreen'

jest.mock('expo-audio', () => ({ AudioModule: {}, AudioQuality: {}, IOSOutputFormat: {} }))

beforeEach(() => void jest.useFakeTimers())

const FIRST_RUN = 'Your follow-ups will show up here'
const NOTHING = 'Nothing needs you today'

async function openToday(sample: ReturnType<typeof sampleBackend>) {
  const { convex, api } = sample
  renderRouter(
    { index: TodayScreen },
    { wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }) },
  )
  for (let step = 0; step < 10; step++) await act(() => jest.advanceTimersByTimeAsync(50))
}

test('who has no meetings yet is told how it begins, with one way to record', async () => {
  await openToday(sampleBackend({ seed: false, now: Date.now }))
  expect(screen.getByText(FIRST_RUN)).toBeTruthy()
  expect(screen.getAllByLabelText('Record a conversation')).toHaveLength(1)
})

test('a day without anything to do says so', async () => {
  const sample = sampleBackend({ seed: false, now: Date.now })
  await Promise.all([sample.prepare({ personIds: [] }), jest.advanceTimersByTimeAsync(50)])
  await openToday(sample)
  expect(screen.getByText(NOTHING)).toBeTruthy()
  expect(screen.queryByText(FIRST_RUN)).toBeNull()
})
