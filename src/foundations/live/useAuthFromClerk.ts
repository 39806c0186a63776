import { useAuth } from '@clerk/expo'
import { useContext, useLayoutEffect, useState } from 'react'

import { useKept } from '@/foundations/api/useKept'

import {
  ConvexTokenContext,
  type ConvexTokenState,
  fetchConvexToken,
  type TokenGetter,
  useTokenNonce,
} from './tokenState'

/** Hands the identity service's session to the backend client. */
export function useAuthFromClerk() {
  const tokens = useContext(ConvexTokenContext)
  if (!tokens) throw new Error('useAuthFromClerk must be used inside ConvexTokenContext')

  const { isLoaded, isSignedIn, getToken, orgId, orgRole, sessionId, sessionClaims } = useAuth()
  const [source] = useState(() => new TokenSource(tokens))
  // The client asks for a token in an effect of this same render, so the getter must be there before.
  useLayoutEffect(() => source.use(getToken, sessionClaims?.aud))

  // A different fetcher makes the client sign in anew; one for every render would never let it finish.
  const signIn = JSON.stringify([sessionId, orgId, orgRole, useTokenNonce(tokens)])
  const fetchAccessToken = useKept(signIn, () => source.newFetcher())

  return { isLoading: !isLoaded, isAuthenticated: isSignedIn ?? false, fetchAccessToken }
}

class TokenSource {
  private getToken: TokenGetter = async () => null
  private audience: unknown

  constructor(private readonly tokens: ConvexTokenState) {}

  use(getToken: TokenGetter, audience: unknown): void {
    this.getToken = getToken
    this.audience = audience
  }

  newFetcher() {
    return ({ forceRefreshToken }: { forceRefreshToken: boolean }) =>
      fetchConvexToken(this.getToken, this.audience, forceRefreshToken, this.tokens)
  }
}
