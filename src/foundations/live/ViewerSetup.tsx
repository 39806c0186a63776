import { useConvex, useConvexAuth } from 'convex/react'
import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { useSession } from '@/foundations/account/session'
import { api } from '@/foundations/api/functionReferences'
import type { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromThrown } from '@/foundations/errors/apiErrorFromThrown'
import { describeError } from '@/foundations/errors/errorTexts'
import { apiErrorFromProblem, OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureException, captureMessage } from '@/foundations/reporting/reporting'
import { onForeground } from '@/platform/onForeground'

import {
  type ConvexTokenState,
  MAX_AUTO_TOKEN_RETRIES,
  tokenRetryDelay,
  useTokenOutcome,
} from './tokenState'

type ViewerSetupProps = { readiness: ViewerReadiness; tokens: ConvexTokenState }

/** Opens the gate once the backend has accepted the signed-in person and set up their account. */
export function ViewerSetup({ readiness, tokens }: ViewerSetupProps) {
  const { userId } = useSession()
  const phase = useViewerPhase(tokens)
  const [retries, setRetries] = useState(0)
  const convex = useConvex()

  const retry = useEffectEvent(() => {
    setRetries((count) => count + 1)
    if (phase !== 'accepted') tokens.refetch()
  })
  useEffect(() => {
    readiness.onRetry(() => retry())
    return () => readiness.onRetry(null)
  }, [readiness, tokens])

  useTokenRetries(tokens)

  useEffect(() => {
    const fail = (error: OrvoApiError) => readiness.set({ state: 'failed', error })

    switch (phase) {
      case 'waiting':
        // A failure stays on the screen until the new token has been tried.
        if (tokens.getInFlight() && readiness.current.state === 'failed') return
        return readiness.set({ state: 'pending' })
      case 'offline':
        return readiness.set({ state: 'pending' })
      case 'failed':
        return fail(new OrvoApiError('server', 'Clerk did not hand out a sign-in token for Convex'))
      case 'no_session':
        return fail(
          apiErrorFromProblem('unauthenticated', 'Clerk has no session token to give Convex'),
        )
      case 'refused': {
        const error = apiErrorFromProblem(
          'unauthenticated',
          'Convex did not accept the Clerk session token',
        )
        captureException(error, 'auth.token')
        console.error(
          `[auth] signed in with Clerk, but Convex refused the token: ${describeError(error)}`,
        )
        return fail(error)
      }
      case 'accepted': {
        let current = true
        readiness.set({ state: 'pending' })
        convex.mutation(api.identity.users.ensureViewer, {}).then(
          () => {
            if (current) readiness.set({ state: 'ready' })
          },
          (thrown) => {
            if (!current) return
            const error = apiErrorFromThrown(thrown)
            logFailure('[auth] could not set up the Orvo account', error, 'auth.ensure_viewer')
            fail(error)
          },
        )
        return () => {
          current = false
        }
      }
    }
  }, [phase, userId, retries, readiness, tokens, convex])

  return null
}

type ViewerPhase = 'waiting' | 'accepted' | 'offline' | 'failed' | 'no_session' | 'refused'

function useViewerPhase(tokens: ConvexTokenState): ViewerPhase {
  const { isSignedIn } = useSession()
  const { isLoading, isAuthenticated } = useConvexAuth()
  const outcome = useTokenOutcome(tokens)

  if (!isSignedIn || isLoading) return 'waiting'
  if (isAuthenticated) return 'accepted'
  return outcome === 'token' || outcome === 'unknown' ? 'refused' : outcome
}

/** It outlasts each new try, so that the tries are counted together. */
function useTokenTrouble(tokens: ConvexTokenState): 'offline' | 'failed' | null {
  const { isSignedIn } = useSession()
  const { isAuthenticated } = useConvexAuth()
  const outcome = useTokenOutcome(tokens)
  if (!isSignedIn || isAuthenticated) return null
  return outcome === 'offline' || outcome === 'failed' ? outcome : null
}

/** Asks for a token again by itself while the identity service cannot be reached or fails. */
function useTokenRetries(tokens: ConvexTokenState): void {
  const trouble = useTokenTrouble(tokens)
  const offline = useIsOffline()
  const wasOffline = useRef(offline)

  const connectionChanged = useEffectEvent(() => {
    if (wasOffline.current && !offline && trouble) tokens.refetch()
    wasOffline.current = offline
  })
  useEffect(() => connectionChanged(), [offline])

  useEffect(() => {
    if (!trouble) return
    let attempts = 0
    let timer = setTimeout(tryAgain, tokenRetryDelay(0))

    function tryAgain() {
      attempts += 1
      tokens.refetch()
      if (trouble === 'failed' && attempts >= MAX_AUTO_TOKEN_RETRIES) {
        console.warn(
          `[auth] stopped asking Clerk for a Convex token after ${attempts} automatic tries; Retry or reopening the app asks again`,
        )
        captureMessage('auth.token_retry_exhausted', { context: { attempts } })
        return
      }
      timer = setTimeout(tryAgain, tokenRetryDelay(attempts))
    }

    const stopListening = onForeground(() => tokens.refetch())
    return () => {
      clearTimeout(timer)
      stopListening()
    }
  }, [tokens, trouble])
}
