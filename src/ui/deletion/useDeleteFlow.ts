import { router, useFocusEffect, useNavigation } from 'expo-router'
import { type NavigationProp, StackActions } from 'expo-router/react-navigation'
import { useCallback, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { notSent } from '@/foundations/errors/notSent'
import { isRefusal } from '@/foundations/errors/orvoApiError'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'
import { showAlert } from '@/platform/notices/alerts'

import type { RecordReference } from '../navigation/records'
import { recordDeleted, useIsDeleted } from './deletedRecords'

export type DeleteFlow = {
  /** "deleted", here or elsewhere, is final: the screen leaves and shows nothing that this broke. */
  phase: 'idle' | 'deleting' | 'deleted'
  start: () => Promise<void>
}

type Navigation = NavigationProp<Record<string, undefined>>

type DeleteFlowOptions = {
  record: RecordReference
  /** Names the deletion in logs, such as "deletePerson". */
  label: string
  failureTitle: string
  run: (api: OrvoApi) => Promise<void>
}

/** Deletes what a screen shows, then leaves the screen. */
export function useDeleteFlow({ record, label, failureTitle, run }: DeleteFlowOptions): DeleteFlow {
  const api = useApi()
  const offline = useIsOffline()
  const navigation = useNavigation<Navigation>()
  const [isDeleting, setDeleting] = useState(false)
  const isDeleted = useIsDeleted(record)
  // A second press can come before the screen has drawn what the first one did.
  const isTaken = useRef(false)

  // When another screen lies on top, this one leaves as soon as the user is back on it.
  useFocusEffect(
    // The effect runs for every new function, and must leave once.
    useCallback(() => {
      if (!isDeleted) return
      // The browser's back button may have led here, and its history must have followed that step first.
      const timer = setTimeout(() => leave(navigation))
      return () => clearTimeout(timer)
    }, [isDeleted, navigation]),
  )

  async function start() {
    if (isTaken.current) return
    const tellFailure = (error: unknown) =>
      showAlert({ title: failureTitle, message: userMessageFor(error) })
    if (offline) return tellFailure(notSent(label))
    isTaken.current = true
    setDeleting(true)
    try {
      await run(api)
    } catch (error) {
      if (!isRefusal(error, 'not_found')) {
        logFailure(`[api] ${label} failed`, error, 'api.delete', {
          tags: { op: label.replace(/[^A-Za-z0-9_]+/g, '_') },
        })
        isTaken.current = false
        setDeleting(false)
        return tellFailure(error)
      }
    }
    recordDeleted(record)
  }

  return { phase: isDeleted ? 'deleted' : isDeleting ? 'deleting' : 'idle', start }
}

function leave(navigation: Navigation) {
  // Back from the only page of a tab leads out of the tab, and so would each later press on that tab.
  const isAlone = navigation.getState().index === 0
  if (isAlone) navigation.dispatch(StackActions.replace('index'))
  else router.back()
}
