import type { CrashClient } from './crashClient.types'

const MOST_WAITING = 50
const RETRY_MS = 30_000

type Page = Pick<Window, 'addEventListener' | 'removeEventListener'>

/**
 * Stands in for the crash client until that has been loaded. What is reported or goes unhandled before
 * then waits, and is a reason not to wait any longer.
 */
export function createWaitingClient(
  start: () => Promise<CrashClient>,
  page: Page,
): CrashClient & { load: () => void } {
  const waiting: ((client: CrashClient) => void)[] = []
  let client: CrashClient | undefined
  let isLoading = false
  let retry: ReturnType<typeof setTimeout> | undefined

  async function load() {
    if (client || isLoading) return
    isLoading = true
    clearTimeout(retry)
    try {
      client = await start()
    } catch {
      // Without a connection there is nobody to tell either.
      retry = setTimeout(load, RETRY_MS)
      return
    } finally {
      isLoading = false
    }
    // From here on the client catches these itself.
    page.removeEventListener('error', unhandled)
    page.removeEventListener('unhandledrejection', unhandled)
    for (const tell of waiting.splice(0)) tell(client)
  }

  function tell(report: (client: CrashClient) => void) {
    if (client) return report(client)
    if (waiting.length < MOST_WAITING) waiting.push(report)
    void load()
  }

  function unhandled(event: Event) {
    const { error, reason } = event as Partial<ErrorEvent & PromiseRejectionEvent>
    const mechanism = { type: `on${event.type}`, handled: false }
    tell((sentry) => sentry.captureException(error ?? reason ?? event.type, { mechanism }))
  }
  page.addEventListener('error', unhandled)
  page.addEventListener('unhandledrejection', unhandled)

  return {
    load: () => void load(),
    captureException(thrown, hint) {
      tell((sentry) => sentry.captureException(thrown, hint))
      return ''
    },
    captureMessage(message, context) {
      tell((sentry) => sentry.captureMessage(message, context))
      return ''
    },
    // The page is drawn before the client is there to watch it.
    wrap: (root) => root,
  }
}
