import type { StartCrashClient } from './crashClient.types'

export const startCrashClient: StartCrashClient = (options) => {
  // Loaded only here: a build without crash reports never runs the client's code.
  // eslint-disable-next-line @typescript-eslint/no-require-imports
  const sentry = require('@sentry/react-native') as typeof import('@sentry/react-native')
  sentry.init(options)
  return sentry
}
