import { useEffect } from 'react'

import { useSession } from '@/foundations/account/session'
import { logFailure } from '@/foundations/reporting/logFailure'

import { forgetNudges } from './nudge/syncNudges'
import { remindersOfLeavingAccount } from './reminderSync'

/**
 * A session can end while Orvo is closed. Then no signed-in area takes the account's reminders and
 * nudges along, and they would go on ringing for whoever holds the phone.
 */
export function useForgetSignedOutAccount(): void {
  const { isLoaded, isSignedIn } = useSession()
  const isSignedOut = isLoaded && !isSignedIn
  useEffect(() => {
    if (!isSignedOut) return
    remindersOfLeavingAccount
      .leave()
      .catch((error: unknown) =>
        logFailure(
          '[reminders] could not remove the reminder notifications of the account that signed out',
          error,
          'reminders.cancel',
        ),
      )
    void forgetNudges()
  }, [isSignedOut])
}
