import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState } from 'react'

import { describeError } from '@/foundations/errors/errorTexts'
import { captureException } from '@/foundations/reporting/reporting'

import type { LocalRecording, RecordingStore } from '../store/recordingStore'

export type PendingRecordingsState =
  | { status: 'loading' }
  | { status: 'ready'; recordings: LocalRecording[]; problems: string[] }
  | { status: 'error'; error: unknown }

/** What waits on this device, as long as the screen is in front. */
export function usePendingRecordings(store: RecordingStore): {
  state: PendingRecordingsState
  reload: () => Promise<void>
} {
  const [state, setState] = useState<PendingRecordingsState>({ status: 'loading' })
  const newest = useRef(0)

  // `useFocusEffect` runs again for every new function.
  const reload = useCallback(async () => {
    newest.current += 1
    const turn = newest.current
    const next = await listingOf(store)
    // An older answer may come later than a newer one.
    if (turn === newest.current) setState(next)
  }, [store])

  useFocusEffect(
    useCallback(() => {
      void reload()
      return store.subscribe(() => void reload())
    }, [reload, store]),
  )

  return { state, reload }
}

async function listingOf(store: RecordingStore): Promise<PendingRecordingsState> {
  try {
    return { status: 'ready', ...(await store.list()) }
  } catch (error) {
    console.warn(`[recording] could not list recordings waiting to upload: ${describeError(error)}`)
    captureException(error, 'recording.list')
    return { status: 'error', error }
  }
}
