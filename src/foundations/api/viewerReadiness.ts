import { useSyncExternalStore } from 'react'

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
  private status: ViewerStatus
  private readonly listeners = new Set<() => void>()
  private waiters: Waiter[] = []
  private closers = new Set<(error: OrvoApiError) => void>()
  private retryHandler: (() => void) | null = null

  constructor(initial: 'pending' | 'ready' = 'pending') {
    this.status = initial === 'ready' ? READY : PENDING
  }

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener)
    return () => {
      this.listeners.delete(listener)
    }
  }

  getSnapshot = (): ViewerStatus => this.status

  /** Tries again after a failure; in any other state there is nothing to try. */
  retry = (): void => {
    if (this.status.state !== 'failed') return
    this.set(PENDING)
    this.retryHandler?.()
  }

  get current(): ViewerStatus {
    return this.status
  }

  set(next: ViewerStatus): void {
    const { state } = this.status
    if (state === 'closed') return
    if (next.state === 'closed') return this.close()
    if (next.state === state && (state !== 'failed' || next === this.status)) return

    this.status = next.state === 'pending' ? PENDING : next.state === 'ready' ? READY : next
    if (next.state !== 'pending') {
      const waiters = this.waiters
      this.waiters = []
      for (const { resolve, reject } of waiters) {
        if (next.state === 'failed') reject(next.error)
        else resolve()
      }
    }
    this.tellListeners()
  }

  whenReady(): Promise<void> {
    const status = this.status
    if (status.state === 'ready') return Promise.resolve()
    if (status.state !== 'pending') return Promise.reject(status.error)
    return new Promise((resolve, reject) => this.waiters.push({ resolve, reject }))
  }

  /** The operation's own outcome, unless the gate closes first. */
  guard<Value>(operation: Promise<Value>): Promise<Value> {
    return new Promise((resolve, reject) => {
      if (this.status.state === 'closed') {
        reject(this.status.error)
        // Nobody waits for this outcome any more, so its failure must not count as unhandled.
        operation.catch(() => {})
        return
      }
      this.closers.add(reject)
      operation.then(resolve, reject).finally(() => this.closers.delete(reject))
    })
  }

  close(): void {
    if (this.status.state === 'closed') return
    const error = apiErrorFromProblem(
      'unauthenticated',
      'Signed out: this account is no longer active on this phone',
    )
    this.status = { state: 'closed', error }
    const waiters = this.waiters
    const closers = this.closers
    this.waiters = []
    this.closers = new Set()
    for (const { reject } of waiters) reject(error)
    for (const fail of closers) fail(error)
    this.retryHandler = null
    this.tellListeners()
  }

  /** There is one handler; a new one takes the place of the old. */
  onRetry(handler: (() => void) | null): void {
    this.retryHandler = handler
  }

  private tellListeners(): void {
    for (const listener of [...this.listeners]) listener()
  }
}

export const useViewerStatus = (readiness: ViewerReadiness): ViewerStatus =>
  useSyncExternalStore(readiness.subscribe, readiness.getSnapshot, readiness.getSnapshot)
