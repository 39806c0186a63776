import { logFailure } from '@/foundations/reporting/logFailure'
import { launchLink, onLink } from '@/platform/links/incomingLinks'

import type { WidgetStore } from '../store/widgetStore'
import type { LaunchRequest } from './launchDecision'
import { checkForTickets } from './ticketChecks'
import { parseWidgetLink } from './widgetLinks'

/** What was waiting when the app started is only meant for this long. */
export const LAUNCH_WINDOW_MS = 15_000

// The system answers with the same launch link for as long as the app runs.
let launchLinkRead = false
export const forgetLaunchLinkForTests = () => void (launchLinkRead = false)

/** Hears what widgets ask for, by ticket or by link; gives back how to stop listening. */
export function listenForLaunches({
  store,
  startedAtMs,
  account,
  open,
}: {
  store: WidgetStore
  startedAtMs: number
  account: () => string | null
  open: (request: LaunchRequest) => void
}): () => void {
  const isLaunch = Date.now() - startedAtMs < LAUNCH_WINDOW_MS

  function check(mayAct: boolean): boolean {
    const verdict = store.takeTicket(account(), Date.now())
    if (verdict.ok && mayAct) open({ action: verdict.ticket.action, trusted: true })
    return verdict.ok || verdict.reason !== 'missing'
  }

  function handle(text: string | null) {
    const link = text === null ? null : parseWidgetLink(text)
    if (!link) return
    const trusted = store.redeemKey(account(), link.key)
    open({ action: link.action, trusted, identityId: link.identityId })
  }

  const stopChecks = checkForTickets(check, isLaunch)
  const stopLinks = onLink(handle)
  if (!launchLinkRead) {
    launchLinkRead = true
    if (isLaunch) {
      launchLink().then(handle, (error: unknown) =>
        logFailure('[widgets] could not read the launch link', error, 'widgets.initial_url'),
      )
    }
  }
  return () => {
    stopChecks()
    stopLinks()
  }
}
