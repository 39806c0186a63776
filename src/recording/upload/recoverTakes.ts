/*
 * Picks up what interrupted recordings left behind and opens the store for new ones. The hook runs
 * two independent effects for the current store: recovery starts at once, while `reopen` waits
 * until the viewer's status is ready. Failures of either are reported and not thrown, so the
 * screen goes on.
 */
import { useEffect } from 'react'

import { useViewerReadiness } from '@/foundations/api/backendContext'
import { useViewerStatus } from '@/foundations/api/viewerReadiness'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureException, captureMessage } from '@/foundations/reporting/reporting'

import { activeTakes } from '../store/activeTakes'
import { describeFsError } from '../store/recordingErrors'
import { useRecordingStore, type RecordingStore } from '../store/recordingStore'

const served = new WeakSet<RecordingStore>()

/** Turns what an interrupted recording has left into a waiting one, once in a run of the app. */
export async function recoverTakesOnce(store: RecordingStore): Promise<void> {
  if (served.has(store)) return
  // Marked before the first await, so a second call during the recovery returns at once. A
  // recovery that failed is not tried again for this store either.
  served.add(store)
  try {
    const counts = await store.recoverRawTakes(activeTakes())
    const { imported, deleted, dropped, failed } = counts
    if (failed > 0) captureMessage('recording.recover_takes', { context: counts })
    if (imported + deleted + dropped + failed > 0) {
      console.warn(
        `[recording] takes left on this phone: ${imported} recovered into Import, ` +
          `${deleted} empty deleted, ${dropped} already gone, ${failed} failed`,
      )
    }
  } catch (error) {
    console.warn(
      `[recording] recovering takes left on this phone failed: ${describeFsError(error)}`,
    )
    captureException(error, 'recording.recover_takes')
  }
}

export function useRecoverTakes(): void {
  const store = useRecordingStore()
  const isLetIn = useViewerStatus(useViewerReadiness()).state === 'ready'
  useEffect(() => {
    if (!isLetIn) return
    store
      .reopen()
      .catch((error: unknown) =>
        logFailure('[recording] new recordings may not stay', error, 'recording.reopen'),
      )
  }, [store, isLetIn])
  // `void` keeps the promise from React, which takes an effect's return value for its cleanup.
  useEffect(() => void recoverTakesOnce(store), [store])
}
