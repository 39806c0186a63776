import 'react-native-gesture-handler/jestSetup'

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)

// Tests run over working stand-ins of what a phone lends to the app. A port's own test asks for the real
// one with `jest.unmock`.
jest.mock('@/platform/storage/files', () => jest.requireActual('@/platform/testing/filesInMemory'))
for (const port of [
  'sound/recorder',
  'sound/audioMode',
  'sound/keepAwake',
  'notices/notifications',
])
  jest.doMock(`@/platform/${port}`, () => jest.requireActual('@/platform/testing/phoneInMemory'))
jest.mock('expo-crypto', () => ({
  ...jest.requireActual('expo-crypto'),
  randomUUID: () => jest.requireActual<typeof import('node:crypto')>('node:crypto').randomUUID(),
}))
