import { useSyncExternalStore } from 'react'

import { createStore, type Store } from '@/foundations/createStore'
import { apiErrorFromProblem, type OrvoApiError } from '@/foundations/errors/orvoApiError'

export type ViewerStatus =
  | { state: 'pending' }
  | { state: 'ready' }
  /** A retry may still succeed. */
  | { state: 'failed'; error: OrvoApiError }
  /** The account is no longer active on this device. Final. */
  | { state: 'closed'; error: OrvoApiError }

const PENDING: ViewerStatus = { state: 'pending' }
const READY: ViewerStatus = { state: 'ready' }

type Waiter = { resolve: () => void; reject: (error: OrvoApiError) => void }

/**
 * The gate between "signed in" and "accepted by the backend"; there is one for each signed-in account.
 * Calls wait here until the backend knows the user, and end here when the user signs out.
 */
export class ViewerReadiness {
  private readonly status: Store<ViewerStatus>
  private waiters: Waiter[] = []
  private closers = new Set<(error: OrvoApiError) => void>()
  private retryHandler: (() => void) | null = null

  constructor(initial: 'pending' | 'ready' = 'pending') {
    this.status = createStore<ViewerStatus>(initial === 'ready' ? READY : PENDING)
  }

  subscribe = (listener: () => void): (() => void) => this.status.subscribe(listener)
  getSnapshot = (): ViewerStatus => this.status.get()

  /** Tries again after a failure; in any other state there is nothing to try. */
  retry = (): void => {
    if (this.current.state !== 'failed') return
    this.set(PENDING)
    this.retryHandler?.()
  }

  get current(): ViewerStatus {
    return this.status.get()
  }

  set(next: ViewerStatus): void {
    const { state } = this.current
    if (state === 'closed') return
    if (next.state === 'closed') return this.close()
    if (next.state === state && (state !== 'failed' || next === this.current)) return

    if (next.state !== 'pending') {
      const waiters = this.waiters
      this.waiters = []
      for (const { resolve, reject } of waiters) {
        if (next.state === 'failed') reject(next.error)
        else resolve()
      }
    }
    this.status.set(next.state === 'pending' ? PENDING : next.state === 'ready' ? READY : next)
  }

  whenReady(): Promise<void> {
    const status = this.current
    if (status.state === 'ready') return Promise.resolve()
    if (status.state !== 'pending') return Promise.reject(status.error)
    return new Promise((resolve, reject) => this.waiters.push({ resolve, reject }))
  }

  /** The operation's own outcome, unless the gate closes first. */
  guard<Value>(operation: Promise<Value>): Promise<Value> {
    return new Promise((resolve, reject) => {
      const status = this.current
      if (status.state === 'closed') {
        reject(status.error)
        // Nobody waits for this outcome any more, so its failure must not count as unhandled.
        operation.catch(() => {})
        return
      }
      this.closers.add(reject)
      operation.then(resolve, reject).finally(() => this.closers.delete(reject))
    })
  }

  close(): void {
    if (this.current.state === 'closed') return
    const error = apiErrorFromProblem(
      'unauthenticated',
      'Signed out: this account is no longer active on this phone',
    )
    const waiters = this.waiters
    const closers = this.closers
    this.waiters = []
    this.closers = new Set()
    for (const { reject } of waiters) reject(error)
    for (const fail of closers) fail(error)
    this.retryHandler = null
    this.status.set({ state: 'closed', error })
  }

  /** There is one handler; a new one takes the place of the old. */
  onRetry(handler: (() => void) | null): void {
    this.retryHandler = handler
  }
}

export const useViewerStatus = (readiness: ViewerReadiness): ViewerStatus =>
  useSyncExternalStore(readiness.subscribe, readiness.getSnapshot, readiness.getSnapshot)
