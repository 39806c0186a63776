import type { StartCrashClient } from './crashClient.types'

export const startCrashClient: StartCrashClient = (options) => {
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- builds without crash reports never load it
  const sentry = require('@sentry/react-native') as typeof import('@sentry/react-native')
  sentry.init(options)
  return sentry
}
