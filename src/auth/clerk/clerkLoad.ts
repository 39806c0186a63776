/** How the identity service's client comes up, and what is reported when it does not. */

export type ClerkStatus = 'loading' | 'ready' | 'degraded' | 'error' | 'other'
export type LoadProblem = 'error' | 'timeout' | 'cache_miss'
export type OfflineStart =
  'failed' | 'pending' | 'online' | 'cache_miss' | 'signed_in' | 'signed_out'

export type LoadSnapshot = {
  isLoaded: boolean
  isSignedIn: boolean
  status: ClerkStatus
  /** The client runs with a stand-in because it could not fetch the real one. */
  placeholderClient: boolean
}

export const LOAD_WATCHDOG_MS = 15_000
export const MAX_STATUS_STEPS = 8
export const CLERK_PLACEHOLDER_CLIENT_ID = 'client_DUMMY_ID'

const STATUSES: readonly unknown[] = ['loading', 'ready', 'degraded', 'error']

export const normalizeClerkStatus = (report: unknown): ClerkStatus =>
  STATUSES.includes(report) ? (report as ClerkStatus) : 'other'

/** Keeps how the load began and where it stands now, however long it takes. */
export function appendStatus(
  steps: readonly ClerkStatus[],
  status: ClerkStatus,
): readonly ClerkStatus[] {
  return steps.at(-1) === status ? steps : [...steps.slice(0, MAX_STATUS_STEPS - 1), status]
}

export const statusSequence = (steps: readonly ClerkStatus[]): string => steps.join('>') || 'none'

export const isPlaceholderClient = (clientId: string | null | undefined): boolean =>
  clientId === CLERK_PLACEHOLDER_CLIENT_ID

export const isCacheMiss = (load: LoadSnapshot): boolean => load.isLoaded && load.placeholderClient

export function offlineStartOf(load: LoadSnapshot): OfflineStart {
  if (!load.isLoaded) return load.status === 'error' ? 'failed' : 'pending'
  if (load.status !== 'degraded') return 'online'
  if (load.placeholderClient) return 'cache_miss'
  return load.isSignedIn ? 'signed_in' : 'signed_out'
}

/** Problems only grow: a late answer replaces the guess that was made without one. */
export function problemAfter(problem: LoadProblem | null, load: LoadSnapshot): LoadProblem | null {
  if (problem === 'error' || load.status === 'error') return 'error'
  return isCacheMiss(load) ? 'cache_miss' : problem
}

export function loadFailureFields(load: {
  problem: LoadProblem
  elapsedMs: number
  steps: readonly ClerkStatus[]
  resourceCacheEnabled: boolean
  offlineStart: OfflineStart
  clientTokenPresent: boolean | null
}) {
  const { resourceCacheEnabled, clientTokenPresent } = load
  const shared = {
    ...sharedFields(load),
    resourceCacheUsed: load.steps.includes('degraded'),
  }
  return {
    tags: {
      ...shared,
      clientToken:
        clientTokenPresent === null ? 'unknown' : clientTokenPresent ? 'present' : 'absent',
      resourceCache: resourceCacheEnabled ? 'enabled' : 'disabled',
    },
    context: {
      ...shared,
      clientTokenPresent,
      resourceCacheEnabled,
      elapsedMs: wholeMs(load.elapsedMs),
    },
  }
}

export function loadRecoveredFields(load: {
  problem: LoadProblem
  elapsedMs: number
  steps: readonly ClerkStatus[]
  offlineStart: OfflineStart
}) {
  const tags = sharedFields(load)
  return { tags, context: { ...tags, elapsedMs: wholeMs(load.elapsedMs) } }
}

const sharedFields = (load: {
  problem: LoadProblem
  steps: readonly ClerkStatus[]
  offlineStart: OfflineStart
}) => ({
  authProblem: load.problem,
  clerkStatuses: statusSequence(load.steps),
  offlineStart: load.offlineStart,
})

// The device's clock can be set back while the app starts.
const wholeMs = (elapsedMs: number): number =>
  Number.isFinite(elapsedMs) ? Math.max(0, Math.round(elapsedMs)) : 0
