import { ClerkProvider, useAuth, useClerk, useUser } from '@clerk/expo'
import { type ReactNode, useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'

import { SessionContext, type SessionValue } from '@/foundations/account/session'
import { captureMessage } from '@/foundations/reporting/reporting'

import { describeAuthError } from '../authErrors'
import {
  appendStatus,
  type ClerkStatus,
  isCacheMiss,
  isPlaceholderClient,
  LOAD_WATCHDOG_MS,
  loadRecoveredFields,
  type LoadProblem,
  type LoadSnapshot,
  normalizeClerkStatus,
  offlineStartOf,
  problemAfter,
} from './clerkLoad'
import { ClerkLoadFailedScreen } from './ClerkLoadFailedScreen'
import { clerkStorage } from './clerkStorage'

type ClerkSessionProps = { publishableKey: string; children: ReactNode }

/** Real sign-in, through the Clerk identity service. */
export function ClerkSession({ publishableKey, children }: ClerkSessionProps) {
  const { tokenCache, resourceCache } = clerkStorage
  return (
    <ClerkProvider
      publishableKey={publishableKey}
      tokenCache={tokenCache}
      __experimental_resourceCache={resourceCache}
      // Orvo draws its own sign-in, so the service's components are never needed.
      prefetchUI={false}
      // A browser without a connection would otherwise get an empty answer in place of an error.
      experimental={{ rethrowOfflineNetworkErrors: true }}
    >
      <ClerkSessionBridge resourceCacheEnabled={Boolean(resourceCache)}>
        {children}
      </ClerkSessionBridge>
    </ClerkProvider>
  )
}

type ClerkSessionBridgeProps = { resourceCacheEnabled: boolean; children: ReactNode }

/** Tells the app who is signed in, and watches the identity service's client while it loads. */
export function ClerkSessionBridge({ resourceCacheEnabled, children }: ClerkSessionBridgeProps) {
  const auth = useAuth()
  const clerk = useClerk()
  const { user } = useUser()
  const [startedAt] = useState(Date.now)
  const steps = useStatusSteps()
  const placeholderClient = isPlaceholderClient(useClientId())

  const isSignedInNow = auth.isSignedIn === true
  const load: LoadSnapshot = {
    isLoaded: auth.isLoaded,
    isSignedIn: isSignedInNow,
    status: steps.at(-1) ?? 'loading',
    placeholderClient,
  }
  const now: Viewer | null =
    load.isLoaded && !isCacheMiss(load)
      ? { isSignedIn: isSignedInNow, userId: auth.userId ?? null }
      : null
  // Once the app is open a client that loses its footing must not close it again.
  const [lastSettled, setLastSettled] = useState<Viewer | null>(null)
  if (now && !sameViewer(now, lastSettled)) setLastSettled(now)
  const viewer = now ?? lastSettled

  const problem = useLoadProblem({ load, isSettled: viewer !== null, startedAt, steps })

  if (!viewer && problem) {
    return (
      <ClerkLoadFailedScreen
        problem={problem}
        startedAt={startedAt}
        steps={steps}
        resourceCacheEnabled={resourceCacheEnabled}
        offlineStart={offlineStartOf(load)}
      />
    )
  }

  const session: SessionValue = {
    isLoaded: viewer !== null,
    isSignedIn: viewer?.isSignedIn ?? false,
    userId: viewer?.userId ?? null,
    sessionId: auth.sessionId ?? null,
    mode: 'clerk',
    displayName: user?.fullName || user?.username || null,
    imageUrl: user?.hasImage ? user.imageUrl : null,
    email: user?.primaryEmailAddress?.emailAddress ?? null,
    getToken: auth.getToken,
    signOut: () => endSessions(clerk),
  }
  return <SessionContext.Provider value={session}>{children}</SessionContext.Provider>
}

/**
 * The client's own sign-out forgives a missing network: the app would look signed out, and the next start
 * would open the account again. So the service ends the sessions first, or nothing happens.
 */
async function endSessions(clerk: ReturnType<typeof useClerk>): Promise<void> {
  await clerk.client?.removeSessions()
  // Finds nobody signed in, and tells the browser's other windows, which would go on in the account's name.
  await clerk.handleUnauthenticated().catch((failure: unknown) => {
    console.warn(
      `[auth] other windows were not told of the sign-out: ${describeAuthError(failure)}`,
    )
  })
  await clerk.setActive({ session: null })
}

type Viewer = { isSignedIn: boolean; userId: string | null }

const sameViewer = (a: Viewer, b: Viewer | null) =>
  a.isSignedIn === b?.isSignedIn && a.userId === b.userId

/** What the client said of its state since the app started, oldest first. */
function useStatusSteps(): readonly ClerkStatus[] {
  const clerk = useClerk()
  const [steps, setSteps] = useState<readonly ClerkStatus[]>([])
  useEffect(() => {
    const record = (status: unknown) =>
      setSteps((before) => appendStatus(before, normalizeClerkStatus(status)))
    clerk.on('status', record, { notify: true })
    return () => clerk.off('status', record)
  }, [clerk])
  return steps
}

function useClientId(): string | undefined {
  const clerk = useClerk()
  const clientId = () => clerk.client?.id
  return useSyncExternalStore((changed) => clerk.addListener(changed), clientId, clientId)
}

/** What keeps the client from loading, if anything; also tells when it loaded after all. */
function useLoadProblem(options: {
  load: LoadSnapshot
  isSettled: boolean
  startedAt: number
  steps: readonly ClerkStatus[]
}): LoadProblem | null {
  const { load, isSettled, startedAt, steps } = options
  const [problem, setProblem] = useState<LoadProblem | null>(null)
  const current = isSettled ? problem : problemAfter(problem, load)
  if (current !== problem) setProblem(current)

  useEffect(() => {
    if (isSettled) return
    const rest = Math.max(0, startedAt + LOAD_WATCHDOG_MS - Date.now())
    const watchdog = setTimeout(() => setProblem((known) => known ?? 'timeout'), rest)
    return () => clearTimeout(watchdog)
  }, [isSettled, startedAt])

  const reportRecovery = useEffectEvent((from: LoadProblem) => {
    const elapsedMs = Date.now() - startedAt
    const offlineStart = offlineStartOf(load)
    const fields = loadRecoveredFields({ problem: from, elapsedMs, steps, offlineStart })
    captureMessage('auth.load_recovered', fields, 'info')
    console.info(
      `[auth] sign-in started after the "${from}" screen (${fields.context.elapsedMs} ms, ${offlineStart})`,
    )
  })
  const recoveredFrom = isSettled ? problem : null
  useEffect(() => {
    if (recoveredFrom) reportRecovery(recoveredFrom)
  }, [recoveredFrom])

  return current
}
