import type { CalendarProvider } from '@/foundations/api/accountRecords'
import type { CalendarFinish } from '@/foundations/api/operations'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { openSignIn, signInPlatform } from '@/platform/links/browserSignIn'

import { APP_CALLBACK_URL, paramsFromReturnedUrl, planCallback } from './callbackRules'

export type FinishOutcome = 'connected' | 'denied'

const finishes = new Map<string, Promise<FinishOutcome>>()

/**
 * Finishes a sign-in once. Android gives the returning link both to the waiting browser session and to the
 * router, and the backend takes each sign-in only once; whoever comes second gets the first one's outcome.
 */
export function finishOnce(api: OrvoApi, input: CalendarFinish): Promise<FinishOutcome> {
  const known = finishes.get(input.state)
  if (known) return known
  const finish = api.finishCalendarConnection(input).then(
    (): FinishOutcome => 'connected',
    (error: unknown): FinishOutcome => {
      if (error instanceof OrvoApiError && error.problem === 'calendar_access_denied')
        return 'denied'
      throw error
    },
  )
  finishes.set(input.state, finish)
  return finish
}

/** Leads through the provider's sign-in. "cancelled" when the person left it. */
export async function connectCalendar(
  api: OrvoApi,
  provider: CalendarProvider,
): Promise<{ kind: FinishOutcome | 'cancelled' }> {
  const { url } = await api.startCalendarConnection(provider, signInPlatform)
  const returned = await openSignIn(url, APP_CALLBACK_URL)
  if (returned === null) return { kind: 'cancelled' }
  const plan = planCallback(paramsFromReturnedUrl(returned), { signedIn: true, platform: 'ios' })
  if (plan.kind !== 'finish')
    throw new OrvoApiError('validation', 'The calendar sign-in came back incomplete')
  return { kind: await finishOnce(api, plan.input) }
}
