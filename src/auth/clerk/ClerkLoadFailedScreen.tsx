import { useEffect, useEffectEvent, useRef } from 'react'

import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'

import { OrvoAuthError } from '../authErrors'
import { CannotStartScreen } from '../CannotStartScreen'
import { hideSplashScreen } from '../hideSplashScreen'
import {
  type ClerkStatus,
  LOAD_WATCHDOG_MS,
  loadFailureFields,
  type LoadProblem,
  type OfflineStart,
} from './clerkLoad'
import { hasSavedClientToken } from './clerkStorage'

const WORDING: Record<LoadProblem, { heading: string; body: string; log: string }> = {
  error: {
    heading: 'Orvo could not reach sign-in',
    body: 'Check your connection, then close Orvo and open it again.',
    log: 'Clerk reported status "error" while loading',
  },
  timeout: {
    heading: 'Sign-in is taking a while',
    body: 'Check your connection. Orvo continues by itself as soon as sign-in answers.',
    log: `Clerk did not finish loading within ${LOAD_WATCHDOG_MS / 1000} s`,
  },
  cache_miss: {
    heading: 'Orvo could not reach sign-in',
    body: 'Check your connection. Orvo continues by itself as soon as it is back online.',
    log: 'Clerk could not reach the network and had no saved session to start from',
  },
}

type ClerkLoadFailedScreenProps = {
  problem: LoadProblem
  startedAt: number
  steps: readonly ClerkStatus[]
  resourceCacheEnabled: boolean
  offlineStart: OfflineStart
}

/** Stands in for the app while the identity service's client cannot start. */
export function ClerkLoadFailedScreen({ problem, ...load }: ClerkLoadFailedScreenProps) {
  const lastReported = useRef<LoadProblem>(null)

  const report = useEffectEvent(async () => {
    if (lastReported.current === problem) return
    lastReported.current = problem
    const elapsedMs = Date.now() - load.startedAt
    const error = new OrvoAuthError(WORDING[problem].log)
    console.error(`[auth] sign-in did not start: ${describeError(error)}`)
    void hideSplashScreen()
    const clientTokenPresent = await hasSavedClientToken()
    const fields = loadFailureFields({ ...load, problem, elapsedMs, clientTokenPresent })
    captureException(error, 'auth.load', fields)
  })
  useEffect(() => void report(), [problem])

  const { heading, body } = WORDING[problem]
  return <CannotStartScreen heading={heading} body={body} />
}
