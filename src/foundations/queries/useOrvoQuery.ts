import type { FunctionReference } from 'convex/server'
import { useEffect, useMemo, useState } from 'react'

import { useViewerReadiness } from '@/foundations/api/backendContext'
import { functionName } from '@/foundations/api/functionReferences'
import { useViewerStatus } from '@/foundations/api/viewerReadiness'
import { apiErrorFromThrown } from '@/foundations/errors/apiErrorFromThrown'
import { apiErrorFromProblem, type OrvoApiError } from '@/foundations/errors/orvoApiError'

import { useIsOffline } from './connection'
import { type QueryArguments, queryKey, useQueryStore } from './queryStore'
import { shownError, useAnswers } from './useAnswers'

// Shorter than this the spinner of a pull only flickers.
const MIN_REFRESH_MS = 600

export type QueryReference<Arguments extends QueryArguments, Reply> = FunctionReference<
  'query',
  'public',
  Arguments,
  Reply
>

type Retry = {
  /** Asks again at once. */
  reload: () => Promise<void>
  /** Pull to refresh: like `reload`, with `refreshing` for the spinner. */
  refresh: () => Promise<void>
  refreshing: boolean
}

type Outcome<Data> =
  | { status: 'loading'; data: null; error: null }
  | { status: 'success'; data: Data; error: null }
  /** `data` is the last good value, if there was one. */
  | { status: 'error'; data: Data | null; error: OrvoApiError }

export type QueryResult<Data> = Outcome<Data> & Retry

const LOADING = { status: 'loading', data: null, error: null } as const

/** Follows a query of the backend while the screen shows. */
export function useOrvoQuery<Reply, Arguments extends QueryArguments = any>(
  query: QueryReference<Arguments, Reply>,
  args: Arguments | 'skip',
): QueryResult<Reply> {
  const viewer = useViewerReadiness()
  const gate = useViewerStatus(viewer)
  const live = gate.state === 'ready' && args !== 'skip'
  const key = queryKey(query, args)
  const op = `query ${functionName(query)}`
  const [read] = useAnswers([{ key, query, args: args === 'skip' ? {} : args, op }], live)
  const { answer, lastGood } = read!
  const retry = useRetry(key, live, answer !== undefined)
  const last = lastGood ? (lastGood.value as Reply) : null

  if (gate.state === 'failed' || gate.state === 'closed') {
    const askGate = async () => viewer.retry()
    const data = gate.state === 'failed' ? last : null
    return {
      status: 'error',
      data,
      error: gate.error,
      reload: askGate,
      refresh: askGate,
      refreshing: false,
    }
  }
  if (args === 'skip') return { ...LOADING, ...retry }
  const error = shownError(read!)
  if (error) return { status: 'error', data: last, error, ...retry }
  if (!lastGood) return { ...LOADING, ...retry }
  return { status: 'success', data: lastGood.value as Reply, error: null, ...retry }
}

function useRetry(key: string, live: boolean, answered: boolean): Retry {
  const store = useQueryStore()
  const offline = useIsOffline()
  const [refreshedAt, setRefreshedAt] = useState<number | null>(null)
  const settled = answered || !live || offline

  useEffect(() => {
    if (refreshedAt === null || !settled) return
    const remainingMs = Math.max(0, refreshedAt + MIN_REFRESH_MS - Date.now())
    const timer = setTimeout(() => setRefreshedAt(null), remainingMs)
    return () => clearTimeout(timer)
  }, [refreshedAt, settled])

  return {
    reload: async () => store.retryNow(key),
    refresh: async () => {
      if (offline || !live) return
      setRefreshedAt(Date.now())
      store.retryNow(key)
    },
    refreshing: refreshedAt !== null,
  }
}

/** A query of one record that must exist: none is a not_found failure that names the record. */
export function useOrvoRecord<Reply, Arguments extends QueryArguments = any>(
  query: QueryReference<Arguments, Reply>,
  args: Arguments | 'skip',
  label: string,
): QueryResult<NonNullable<Reply>> {
  const result = useOrvoQuery(query, args)
  const missing = result.status === 'success' && result.data === null
  // The same failure must stay the same object, or everything that watches it would run again.
  const notFound = useMemo(() => apiErrorFromProblem('not_found', `${label} not found`), [label])
  if (missing) return { ...result, status: 'error', data: null, error: notFound }
  return result as QueryResult<NonNullable<Reply>>
}

/** The failure that a query of one's own answered with, or null for any other answer. */
export function useMappedError(value: unknown): OrvoApiError | null {
  // Reading a refusal can log a warning, which must not repeat at every render.
  return useMemo(() => (value instanceof Error ? apiErrorFromThrown(value) : null), [value])
}
