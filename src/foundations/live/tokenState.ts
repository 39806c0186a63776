import { createContext, useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'
import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'

export type TokenOutcome =
  /** Nothing was asked yet. */
  | 'unknown'
  | 'token'
  /** The identity service answered, but had no token to give. */
  | 'no_session'
  /** The identity service was out of reach. */
  | 'offline'
  | 'failed'

export const TOKEN_RETRY_MS = 15_000
export const TOKEN_RETRY_MAX_MS = 300_000
export const MAX_AUTO_TOKEN_RETRIES = 4

/** How long to wait before the next try; `retry` counts from 0. */
export const tokenRetryDelay = (retry: number): number =>
  Math.min(TOKEN_RETRY_MS * 2 ** retry, TOKEN_RETRY_MAX_MS)

/** How the last request for the backend's token ended. */
export class ConvexTokenState {
  private readonly state = createStore({
    outcome: 'unknown' as TokenOutcome,
    nonce: 0,
    inFlight: false,
  })

  subscribe = this.state.subscribe
  getOutcome = (): TokenOutcome => this.state.get().outcome
  /** Rises whenever a fresh token is wanted. */
  getNonce = (): number => this.state.get().nonce
  getInFlight = (): boolean => this.state.get().inFlight

  report(outcome: TokenOutcome): void {
    const state = this.state.get()
    if (outcome === state.outcome && !state.inFlight) return
    this.state.set({ ...state, outcome, inFlight: false })
  }

  /** Asks for a fresh token: the raised nonce gives the backend client a new fetcher to call. */
  refetch(): void {
    const { outcome, nonce } = this.state.get()
    this.state.set({ outcome, nonce: nonce + 1, inFlight: true })
  }
}

/** The token state of the signed-in account; there is none without a live backend. */
export const ConvexTokenContext = createContext<ConvexTokenState | null>(null)

export const useTokenOutcome = (state: ConvexTokenState): TokenOutcome =>
  useSyncExternalStore(state.subscribe, state.getOutcome, state.getOutcome)
export const useTokenNonce = (state: ConvexTokenState): number =>
  useSyncExternalStore(state.subscribe, state.getNonce, state.getNonce)
export const useTokenInFlight = (state: ConvexTokenState): boolean =>
  useSyncExternalStore(state.subscribe, state.getInFlight, state.getInFlight)

export function isClerkOffline(failure: unknown): boolean {
  if (typeof failure !== 'object' || failure === null || !('code' in failure)) return false
  return failure.code === 'clerk_offline' || failure.code === 'network_error'
}

export type TokenGetter = (options: {
  template?: string
  skipCache?: boolean
}) => Promise<string | null>

/** The one place that asks the identity service for the backend's token. Never throws. */
export async function fetchConvexToken(
  getToken: TokenGetter,
  audience: unknown,
  skipCache: boolean,
  state: ConvexTokenState,
): Promise<string | null> {
  try {
    // A session made for the backend is itself the token; any other needs one made from the template.
    const token = await getToken(
      audience === 'convex' ? { skipCache } : { template: 'convex', skipCache },
    )
    state.report(token ? 'token' : 'no_session')
    return token || null
  } catch (failure) {
    if (isClerkOffline(failure)) {
      state.report('offline')
      return null
    }
    console.warn(`[auth] Clerk did not hand out a token for Convex: ${describeError(failure)}`)
    captureException(failure, 'auth.convex_token')
    state.report('failed')
    return null
  }
}
