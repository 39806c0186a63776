import { type ConvexReactClient, useConvex } from 'convex/react'
import type { FunctionReference } from 'convex/server'
import { convexToJson, type Value } from 'convex/values'

import { functionName } from '@/foundations/api/functionReferences'
import { apiErrorFromThrown, queryCauseFor } from '@/foundations/errors/apiErrorFromThrown'
import type { OrvoApiError } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'

import { keepUnchanged } from './keepUnchanged'

const RETRY_DELAY_MS = 2000

export type QueryArguments = Record<string, unknown>

export type QueryRequest = {
  /** The function and its arguments; readers with the same key share one subscription. */
  key: string
  query: FunctionReference<'query'>
  args: QueryArguments
  /** What is being read, for the log: "query people/people:list". */
  op: string
}

export type Answer = { value: unknown; error: null } | { error: OrvoApiError }

/** What the readers of one key share. */
type RetryEntry = {
  request: QueryRequest
  readers: Set<() => void>
  /** None while the first answer, a retry, or the retry of a hidden first failure is awaited. */
  answer: Answer | undefined
  /** The newest good value. */
  value: unknown
  /** The key had its one retry, so the next failure is shown. */
  attempted: boolean
  reported: boolean
  timer: ReturnType<typeof setTimeout> | undefined
  unsubscribe: () => void
}

export function queryKey(query: FunctionReference<'query'>, args: QueryArguments | 'skip'): string {
  const json = args === 'skip' ? args : JSON.stringify(convexToJson(args as Value))
  return `${functionName(query)}:${json}`
}

/**
 * Every live query of one backend client. It subscribes once for all readers of a key: the client
 * only asks the backend anew after its last subscriber has left, and a retry must reach the backend.
 */
export class QueryStore {
  private readonly retries = new Map<string, RetryEntry>()

  constructor(private readonly client: Pick<ConvexReactClient, 'watchQuery'>) {}

  answerTo(key: string): Answer | undefined {
    return this.retries.get(key)?.answer
  }

  /** Keeps the query live until the returned function is called; `changed` hears of every answer. */
  read(request: QueryRequest, changed: () => void): () => void {
    const entry = this.retries.get(request.key) ?? this.open(request)
    entry.readers.add(changed)
    return () => {
      entry.readers.delete(changed)
      // The next screen often reads what the last one did, and takes it up in the same moment.
      queueMicrotask(() => this.closeUnread(entry))
    }
  }

  /** Asks the backend at once. A failure of this answer is shown without another retry. */
  retryNow(key: string): void {
    const entry = this.retries.get(key)
    if (!entry) return
    entry.reported = false
    this.askAgain(entry)
  }

  private open(request: QueryRequest): RetryEntry {
    const entry: RetryEntry = {
      request,
      readers: new Set(),
      answer: undefined,
      value: undefined,
      attempted: false,
      reported: false,
      timer: undefined,
      unsubscribe: () => {},
    }
    this.retries.set(request.key, entry)
    this.subscribe(entry)
    this.takeAnswer(entry)
    return entry
  }

  private closeUnread(entry: RetryEntry): void {
    if (entry.readers.size > 0 || this.retries.get(entry.request.key) !== entry) return
    clearTimeout(entry.timer)
    entry.unsubscribe()
    this.retries.delete(entry.request.key)
  }

  private watch({ request }: RetryEntry) {
    return this.client.watchQuery(request.query, request.args)
  }

  private subscribe(entry: RetryEntry): void {
    entry.unsubscribe = this.watch(entry).onUpdate(() => this.takeAnswer(entry))
  }

  private askAgain(entry: RetryEntry): void {
    clearTimeout(entry.timer)
    entry.timer = undefined
    entry.attempted = true
    entry.unsubscribe()
    this.show(entry, undefined)
    // The client still holds the old answer, so only its next update counts.
    this.subscribe(entry)
  }

  private takeAnswer(entry: RetryEntry): void {
    let value: unknown
    try {
      value = this.watch(entry).localQueryResult()
    } catch (thrown) {
      this.failed(entry, thrown)
      return
    }
    if (value === undefined) return
    clearTimeout(entry.timer)
    entry.timer = undefined
    entry.attempted = false
    entry.reported = false
    const known = entry.value
    entry.value = keepUnchanged(known, value)
    const isShown = entry.answer?.error === null && entry.value === known
    if (!isShown) this.show(entry, { value: entry.value, error: null })
  }

  private failed(entry: RetryEntry, thrown: unknown): void {
    if (!entry.attempted) {
      entry.timer ??= setTimeout(() => this.askAgain(entry), RETRY_DELAY_MS)
      this.show(entry, undefined)
      return
    }
    const error = apiErrorFromThrown(thrown)
    if (!entry.reported) {
      entry.reported = true
      report(entry.request.op, error)
    }
    this.show(entry, { error })
  }

  private show(entry: RetryEntry, answer: Answer | undefined): void {
    if (entry.answer === answer) return
    entry.answer = answer
    for (const changed of [...entry.readers]) changed()
  }
}

function report(op: string, error: OrvoApiError): void {
  logFailure(`[api] ${op} failed`, error, 'api.query', {
    tags: { op: op.replace(/[^A-Za-z0-9_.:]+/g, '_'), queryCause: queryCauseFor(error) },
  })
}

const stores = new WeakMap<object, QueryStore>()

export function useQueryStore(): QueryStore {
  const client = useConvex()
  let store = stores.get(client)
  if (!store) stores.set(client, (store = new QueryStore(client)))
  return store
}
