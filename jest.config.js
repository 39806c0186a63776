module.exports = {
  preset: 'jest-expo',
  roots: ['<rootDir>/src'],
  // Checks run side by side, and a busy machine takes its time over the first screen.
  testTimeout: 120_000,
  testMatch: ['**/*.test.{ts,tsx}'],
  setupFilesAfterEnv: ['<rootDir>/scripts/jest.setup.ts'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  transformIgnorePatterns: [
    '/node_modules/(?!(.pnpm|react-native|@react-native|@react-native-community|expo|@expo|@expo-google-fonts|react-navigation|@react-navigation|@sentry/react-native|native-base|standard-navigation|@noble|@clerk|idb|fake-indexeddb))',
  ],
}
