import { act, fireEvent } from '@testing-library/react-native'
import { renderRouter, screen } from 'expo-router/testing-library'

jest.mock('expo-constants', () => ({
  ...jest.requireActual('expo-constants'),
  __esModule: true,
  default: { expoConfig: { extra: { orvo: { apiMode: 'mock' } } } },
}))
jest.mock('expo-audio', () => ({ AudioModule: {}, AudioQuality: {}, IOSOutputFormat: {} }))
jest.mock('expo-sharing', () => ({ getSharedPayloads: () => [], clearSharedPayloads: () => {} }))
// Nobody signs in here, and loading the identity client keeps Jest from ending.
jest.mock('@clerk/expo', () => ({}))
jest.mock('@clerk/expo/legacy', () => ({}))
// Jest cannot run a dynamic import.
jest.mock('@/foundations/api/loadSampleBackend', () => ({
  loadSampleBackend: async () => jest.requireActual('@/sample-backend/createMockBackend'),
}))

/** In small steps, so that each screen is drawn before what it waits for goes on. */
async function aMoment() {
  for (let step = 0; step < 20; step++) await act(() => jest.advanceTimersByTimeAsync(50))
}

test('on a phone the app opens on Today, and the recorder above it', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const app = renderRouter('src/routes', { initialUrl: '/' })
  await aMoment()
  await aMoment()
  expect(app.getSegments()).toEqual(['(app)', '(tabs)', '(today)'])
  fireEvent.press(screen.getAllByLabelText('Record a conversation')[0]!)
  await aMoment()
  expect(app.getPathname()).toBe('/record')
  expect(screen.getByText('Allow AI processing?')).toBeTruthy()
})
