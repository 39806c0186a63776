import { getFunctionName } from 'convex/server'
import type { FunctionReference } from 'convex/server'
import { ConvexError, convexToJson } from 'convex/values'
import type { Value } from 'convex/values'

import type { BackendErrorData } from '@/foundations/api/accountRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'

import type { MockClient } from './createMockClient'
import { clone } from './frame'
import { ROUTES } from './routes'
import type { CallArguments } from './routes'

type ExtraRoutes = Record<string, (args: CallArguments) => Promise<unknown>>
export type MockConvexClient = ReturnType<typeof createMockConvexClient>

type AnyFunction = FunctionReference<'query' | 'mutation' | 'action'>
type QueryResult =
  { kind: 'pending' } | { kind: 'value'; value: unknown } | { kind: 'error'; error: Error }

type QueryEntry = {
  name: string
  args: CallArguments
  result: QueryResult
  listeners: Set<() => void>
  /** Counts the fetches, so that only the one started last is kept. */
  run: number
}

const queryKey = (name: string, args: CallArguments) =>
  `${name}:${JSON.stringify(convexToJson(args as Value))}`

const connectionStateOf = (isConnected: boolean) => ({
  hasInflightRequests: false,
  isWebSocketConnected: isConnected,
  timeOfOldestInflightRequest: null,
  hasEverConnected: true,
  connectionCount: 1,
  connectionRetries: isConnected ? 0 : 1,
  inflightMutations: 0,
  inflightActions: 0,
})
type ConnectionState = ReturnType<typeof connectionStateOf>

/**
 * Stands where the live backend's client stands, with the sample backend behind it. The query hooks and
 * the API facade cannot tell the two apart.
 */
export function createMockConvexClient(mock: MockClient, extraRoutes: ExtraRoutes = {}) {
  const entries = new Map<string, QueryEntry>()
  const connectionListeners = new Set<(state: ConnectionState) => void>()
  let connection = connectionStateOf(true)

  async function invoke(path: string, args: CallArguments): Promise<unknown> {
    const isOwn = Object.hasOwn(ROUTES, path)
    const route = isOwn ? ROUTES[path] : undefined
    const extra = Object.hasOwn(extraRoutes, path) ? extraRoutes[path] : undefined
    if (!route && !extra) throw new Error(`Mock backend has no function "${path}"`)
    try {
      // A copy, as if it had been sent: the caller's records must not become the backend's.
      const sent = clone(args)
      return await (route ? route(mock, sent) : extra?.(sent))
    } catch (error) {
      throw asConvexFailure(path, error)
    }
  }

  async function fetchEntry(entry: QueryEntry): Promise<void> {
    const run = ++entry.run
    const result = await invoke(entry.name, entry.args).then(
      (value): QueryResult => ({ kind: 'value', value }),
      (thrown: unknown): QueryResult => ({ kind: 'error', error: asError(thrown) }),
    )
    const isCurrent = entries.get(queryKey(entry.name, entry.args)) === entry && entry.run === run
    if (!isCurrent) return
    entry.result = result
    ;[...entry.listeners].forEach((listener) => listener())
  }

  async function refresh(): Promise<void> {
    const watched = [...entries.values()].filter(({ listeners }) => listeners.size > 0)
    await Promise.all(watched.map(fetchEntry))
  }

  /** Ends only after everything on screen has been read again. */
  async function command(reference: AnyFunction, args: CallArguments = {}): Promise<unknown> {
    const reply = await invoke(getFunctionName(reference), args)
    await refresh()
    return reply
  }

  const unsubscribe = mock.subscribe(() => void refresh())

  return {
    watchQuery(reference: AnyFunction, args: CallArguments = {}) {
      const name = getFunctionName(reference)
      const key = queryKey(name, args)
      return {
        onUpdate(listener: () => void) {
          const known = entries.get(key)
          const entry: QueryEntry = known ?? {
            name,
            args,
            result: { kind: 'pending' },
            listeners: new Set(),
            run: 0,
          }
          if (!known) {
            entries.set(key, entry)
            void fetchEntry(entry)
          }
          entry.listeners.add(listener)
          return () => {
            entry.listeners.delete(listener)
            if (entry.listeners.size === 0 && entries.get(key) === entry) entries.delete(key)
          }
        },
        localQueryResult(): unknown {
          const result = entries.get(key)?.result
          if (result?.kind === 'error') throw result.error
          return result?.kind === 'value' ? result.value : undefined
        },
        localQueryLogs: () => undefined,
        journal: () => undefined,
      }
    },

    query: async (reference: AnyFunction, args: CallArguments = {}) =>
      invoke(getFunctionName(reference), args),
    mutation: command,
    action: command,

    connectionState: () => connection,
    subscribeToConnectionState(listener: (state: ConnectionState) => void) {
      connectionListeners.add(listener)
      return () => void connectionListeners.delete(listener)
    },
    /** Lets a test take the connection away. */
    setConnected(isConnected: boolean) {
      connection = connectionStateOf(isConnected)
      ;[...connectionListeners].forEach((listener) => listener(connection))
    },

    refresh,
    close() {
      unsubscribe()
      entries.clear()
      connectionListeners.clear()
    },
  }
}

const asError = (thrown: unknown): Error =>
  thrown instanceof Error ? thrown : new Error(describeError(thrown), { cause: thrown })

/** Turns a refusal into the failure that the live backend's client would throw for it. */
function asConvexFailure(path: string, thrown: unknown): unknown {
  if (!isOrvoApiError(thrown) || thrown.problem === null || thrown.problem === 'unknown') {
    return thrown
  }
  const { problem, message, retryAfterMs, details, requestId } = thrown
  const data: BackendErrorData = {
    code: problem,
    message,
    errorName: 'OrvoError',
    ...(retryAfterMs !== null && { retryAfterMs }),
    ...(details.length > 0 && { details: details.map((detail) => ({ ...detail })) }),
  }
  const failure = new ConvexError(data)
  // The library's constructor writes the data into the message.
  failure.message = `[CONVEX (${path})] [Request ID: ${requestId ?? 'mock'}] Server Error`
  return failure
}
