import { ConvexProvider, type ConvexReactClient } from 'convex/react'
import type { ReactNode } from 'react'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import { type Backend, BackendContextProvider } from '@/foundations/api/backendContext'

const SESSION: SessionValue = {
  isLoaded: true,
  isSignedIn: true,
  userId: 'user_1',
  sessionId: 'sess_1',
  mode: 'clerk',
  displayName: 'Nadia Rahman',
  imageUrl: null,
  email: 'nadia@example.com',
  getToken: async () => null,
  signOut: async () => {},
}

/** What the signed-in area stands in, for tests of its screens and hooks over a sample backend. */
export function signedIn(convex: object, backend: Backend, session: Partial<SessionValue> = {}) {
  return function SignedIn({ children }: { children: ReactNode }) {
    return (
      <SessionContext.Provider value={{ ...SESSION, ...session }}>
        <ConvexProvider client={convex as ConvexReactClient}>
          <BackendContextProvider backend={backend}>{children}</BackendContextProvider>
        </ConvexProvider>
      </SessionContext.Provider>
    )
  }
}

/** Lets everything that is under way come to rest; call it inside `act`. */
export const settled = () => new Promise<void>((resolve) => setTimeout(resolve, 50))
