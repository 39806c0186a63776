import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { OpenPromiseItem, PromiseStatus } from '@/foundations/api/meetingRecords'
import { notSent } from '@/foundations/errors/notSent'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'
import { useOpenedRecordKey } from '@/ui/navigation/panes/splitPane'

import { type HeldPromise, type HeldPromises, mergePromises, withoutReopened } from './promiseList'

/** Time enough to undo. */
export const REMOVED_STAYS_MS = 6000

const NONE: HeldPromises = new Map()

/**
 * The promises of Today, and the way to close them. One that is closed stays in its place from the press
 * on: ticked until the user turns elsewhere, removed for a few seconds.
 */
export function usePromiseChanges(listed: readonly OpenPromiseItem[]) {
  const api = useApi()
  const offline = useIsOffline()
  const [known, setHeld] = useState(NONE)
  const [error, setError] = useState<unknown>(null)
  const removals = useRemovalTimers()

  const held = withoutReopened(known, listed)
  if (held !== known) setHeld(held)
  useClearedOnLeaving(() => setHeld(NONE))

  const put = (id: string, next: (before: HeldPromise | undefined) => HeldPromise | undefined) =>
    setHeld((current) => {
      const changed = new Map(current)
      const promise = next(current.get(id))
      if (promise) changed.set(id, promise)
      else changed.delete(id)
      return changed
    })
  const leaveLater = (id: string) =>
    removals.start(id, () =>
      put(id, (promise) => (promise?.status === 'dropped' ? undefined : promise)),
    )

  async function change(
    row: OpenPromiseItem,
    status: PromiseStatus,
    position: number,
  ): Promise<boolean> {
    const { id } = row
    setError(null)
    if (offline) {
      setError(notSent('updatePromise'))
      return false
    }

    const before = held.get(id)
    removals.cancel(id)
    // The backend's new list arrives before its answer does.
    if (status !== 'open') put(id, () => ({ row, status, position, isSettled: false }))
    try {
      await api.updatePromise(id, status)
    } catch (failure) {
      logFailure('[api] updatePromise failed', failure, 'api.mutation', {
        tags: { op: 'updatePromise' },
      })
      setError(failure)
      put(id, (promise) => promise && before)
      if (before?.status === 'dropped') leaveLater(id)
      return false
    }
    put(id, (promise) =>
      status === 'open' ? undefined : promise && { ...promise, isSettled: true },
    )
    if (status === 'dropped') leaveLater(id)
    return true
  }

  return { promises: mergePromises(listed, held), change, error }
}

/** At most one for each promise. */
function useRemovalTimers() {
  const timers = useRef(new Map<string, ReturnType<typeof setTimeout>>())
  useEffect(() => {
    const running = timers.current
    return () => running.forEach((timer) => clearTimeout(timer))
  }, [])
  const cancel = (id: string) => {
    clearTimeout(timers.current.get(id))
    timers.current.delete(id)
  }
  return {
    cancel,
    start(id: string, leave: () => void) {
      cancel(id)
      timers.current.set(id, setTimeout(leave, REMOVED_STAYS_MS))
    },
  }
}

/** Who turns to another screen, or to another record beside the list, comes back to what is left to do. */
function useClearedOnLeaving(clear: () => void) {
  const opened = useOpenedRecordKey()
  const [openedBefore, setOpenedBefore] = useState(opened)
  if (opened !== openedBefore) {
    setOpenedBefore(opened)
    clear()
  }
  const latest = useRef(clear)
  useEffect(() => {
    latest.current = clear
  })
  // `useFocusEffect` runs again for every new function.
  useFocusEffect(useCallback(() => () => latest.current(), []))
}
