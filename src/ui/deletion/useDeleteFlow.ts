import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { describeError, userMessageFor } from '@/foundations/errors/errorTexts'
import { isOrvoApiError, OrvoApiError } from '@/foundations/errors/orvoApiError'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'
import { showAlert } from '@/platform/notices/alerts'

import { leaveScreen } from '../stores/confirmDelete'

export type DeleteFlow = {
  /** "deleted" is final: the screen leaves, and must show nothing that the deletion broke. */
  phase: 'idle' | 'deleting' | 'deleted'
  start: () => Promise<void>
}

type DeleteFlowOptions = {
  /** Names the deletion in logs, such as "deletePerson". */
  label: string
  failureTitle: string
  run: (api: OrvoApi) => Promise<void>
}

/** Deletes what a screen shows, then leaves the screen. */
export function useDeleteFlow({ label, failureTitle, run }: DeleteFlowOptions): DeleteFlow {
  const api = useApi()
  const offline = useIsOffline()
  const [phase, setPhase] = useState<DeleteFlow['phase']>('idle')
  // A second press can come before the screen has drawn what the first one did.
  const isTaken = useRef(false)

  // When another screen lies on top, this one leaves as soon as the user is back on it.
  useFocusEffect(
    // The effect runs for every new function, and must leave once.
    useCallback(() => {
      if (phase === 'deleted') leaveScreen()
    }, [phase]),
  )

  async function start() {
    if (isTaken.current) return
    const tellFailure = (error: unknown) =>
      showAlert({ title: failureTitle, message: userMessageFor(error) })
    if (offline) {
      const error = new OrvoApiError('network', `No connection: ${label} was not sent`)
      console.warn(`[api] ${describeError(error)}`)
      return tellFailure(error)
    }
    isTaken.current = true
    setPhase('deleting')
    try {
      await run(api)
    } catch (error) {
      if (!isOrvoApiError(error) || error.code !== 'not_found') {
        logFailure(`[api] ${label} failed`, error, 'api.delete', {
          tags: { op: label.replace(/[^A-Za-z0-9_]+/g, '_') },
        })
        isTaken.current = false
        setPhase('idle')
        return tellFailure(error)
      }
    }
    setPhase('deleted')
  }

  return { phase, start }
}
