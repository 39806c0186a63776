import { ConvexProviderWithAuth, ConvexReactClient } from 'convex/react'
import { type ReactNode, useEffect, useState } from 'react'

import { useSession } from '@/foundations/account/session'
import { type Backend, BackendContextProvider } from '@/foundations/api/backendContext'
import { heldOpen } from '@/foundations/api/heldOpen'
import { createConvexOrvoApi } from '@/foundations/api/orvoApi'
import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { describeError } from '@/foundations/errors/errorTexts'

import { putToTicket } from './putToTicket'
import { ConvexTokenContext, ConvexTokenState } from './tokenState'
import { useAuthFromClerk } from './useAuthFromClerk'
import { ViewerSetup } from './ViewerSetup'

export type LiveBackendProviderProps = { convexUrl: string; children: ReactNode }

/**
 * Connects the app to its backend. Every account gets a client, a gate and a memory of its own, so
 * that nothing one person was shown can reach the next one to sign in here.
 */
export function LiveBackendProvider({ convexUrl, children }: LiveBackendProviderProps) {
  const { isSignedIn, userId } = useSession()
  return (
    <AccountBackend key={isSignedIn && userId ? userId : 'signed-out'} convexUrl={convexUrl}>
      {children}
    </AccountBackend>
  )
}

function AccountBackend({ convexUrl, children }: LiveBackendProviderProps) {
  const [account] = useState(() => openAccount(convexUrl))
  useEffect(() => account.hold(), [account])

  return (
    <ConvexTokenContext.Provider value={account.tokens}>
      <ConvexProviderWithAuth client={account.convex} useAuth={useAuthFromClerk}>
        <ViewerSetup readiness={account.backend.viewer} tokens={account.tokens} />
        <BackendContextProvider backend={account.backend}>{children}</BackendContextProvider>
      </ConvexProviderWithAuth>
    </ConvexTokenContext.Provider>
  )
}

function openAccount(convexUrl: string) {
  // Recordings wait on the device until they are sent, so a closing page has nothing to lose.
  const convex = new ConvexReactClient(convexUrl, { unsavedChangesWarning: false })
  const viewer = new ViewerReadiness('pending')
  const backend: Backend = { api: createConvexOrvoApi(convex, putToTicket, viewer), viewer }

  const close = () => {
    viewer.close()
    convex.close().catch((error) => {
      console.warn(`[api] closing the Convex client failed: ${describeError(error)}`)
    })
  }
  return { convex, tokens: new ConvexTokenState(), backend, hold: heldOpen(close).hold }
}
