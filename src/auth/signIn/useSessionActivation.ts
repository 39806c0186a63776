import type { useSignIn } from '@clerk/expo/legacy'
import { useState } from 'react'

import { isAuthRefusal } from '../authErrors'
import { type AuthFlow, sessionActivationHandler } from './useAuthFlow'

/**
 * Makes the session of a finished sign-in or sign-up the active one. The service refuses to finish either
 * twice, so a session that the network kept from opening waits here for the next press.
 */
export function useSessionActivation(
  flow: AuthFlow,
  kind: 'sign-in' | 'sign-up',
  setActive: ReturnType<typeof useSignIn>['setActive'],
) {
  const [waiting, setWaiting] = useState<{ address: string; sessionId: string } | null>(null)
  return {
    waitingFor: (address: string) => (waiting?.address === address ? waiting.sessionId : undefined),
    forget: () => setWaiting(null),
    async activate(sessionId: string, address: string) {
      setWaiting(null)
      try {
        await setActive?.({
          session: sessionId,
          navigate: sessionActivationHandler((task) =>
            flow.unsupported(kind, `session has a pending task "${task}"`),
          ),
        })
      } catch (failure) {
        if (!isAuthRefusal(failure)) setWaiting({ address, sessionId })
        throw failure
      }
    },
  }
}
