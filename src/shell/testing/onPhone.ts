/** The whole app on its real routes, over a phone in memory and sample data. */
import { act } from '@testing-library/react-native'

jest.mock('expo-constants', () => ({
  ...jest.requireActual('expo-constants'),
  __esModule: true,
  default: { expoConfig: { extra: { orvo: { apiMode: 'mock' } } } },
}))
jest.mock('expo-audio', () => ({ AudioModule: {}, AudioQuality: {}, IOSOutputFormat: {} }))
/** What other apps have shared. */
export const mockShared: unknown[] = []
jest.mock('expo-sharing', () => ({
  getSharedPayloads: () => [...mockShared],
  clearSharedPayloads: () => void (mockShared.length = 0),
}))
// Nobody signs in here, and loading the identity client keeps Jest from ending.
jest.mock('@clerk/expo', () => ({}))
jest.mock('@clerk/expo/legacy', () => ({}))
// Jest cannot run a dynamic import.
jest.mock('@/foundations/api/loadSampleBackend', () => ({
  loadSampleBackend: async () => jest.requireActual('@/sample-backend/createMockBackend'),
}))

// The first of these tests compiles the whole app, which takes minutes on a cold and busy machine.
jest.setTimeout(600_000)

/** In small steps, so that each screen is drawn before what it waits for goes on. */
export async function aMoment() {
  for (let step = 0; step < 20; step++) await act(() => jest.advanceTimersByTimeAsync(50))
}
