import type { StartCrashClient } from './crashClient.types'
import { createWaitingClient } from './waitingClient'

// By then the first page stands, on a slow line too.
const FIRST_PAGE_MS = 3000

/** The client is a quarter of the whole script, so a browser loads it once people can see their page. */
export const startCrashClient: StartCrashClient = (options) => {
  const client = createWaitingClient(async () => {
    const sentry = await import('./sentryClient')
    sentry.init(options)
    return sentry
  }, window)
  setTimeout(client.load, FIRST_PAGE_MS)
  return client
}
