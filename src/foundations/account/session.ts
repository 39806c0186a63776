import { createContext, useContext } from 'react'

/** Whether, and as whom, someone is signed in. */
export type SessionValue = {
  isLoaded: boolean
  isSignedIn: boolean
  userId: string | null
  sessionId: string | null
  /** "dev-bypass" is the development session, which asks nobody to sign in. */
  mode: 'clerk' | 'dev-bypass'
  displayName: string | null
  imageUrl: string | null
  email: string | null
  getToken: () => Promise<string | null>
  signOut: () => Promise<void>
}

export const SessionContext = createContext<SessionValue | null>(null)

export function useSession(): SessionValue {
  const session = useContext(SessionContext)
  if (!session) throw new Error('useSession must be used inside <OrvoAuthProvider>')
  return session
}
