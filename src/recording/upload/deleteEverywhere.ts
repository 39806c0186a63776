import { useEffect } from 'react'

import { useSession } from '@/foundations/account/session'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { describeError } from '@/foundations/errors/errorTexts'
import { isRefusal } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureException } from '@/foundations/reporting/reporting'
import { recordDeleted } from '@/ui/deletion/deletedRecords'

import { activeTakes } from '../store/activeTakes'
import { closedStores, type RecordingListing, type RecordingStore } from '../store/recordingStore'
import { cancelUpload } from './runningUploads'
import { serverHasAudio } from './uploadRules'

/** "discard" deletes the meeting whatever it holds, "keep_if_received" only one without sound. */
export type DeletionPolicy = 'discard' | 'keep_if_received'
export type DeletionOutcome = 'deleted' | 'kept_on_orvo'

/** Deletes a recording here, and on the backend the meeting it was meant for. */
export async function deleteRecordingEverywhere(
  api: OrvoApi,
  store: RecordingStore,
  id: string,
  { policy, knownMeetingId }: { policy: DeletionPolicy; knownMeetingId?: string | null },
): Promise<DeletionOutcome> {
  const uploaded = await cancelUpload(id)
  const recording = await store.get(id)
  const meetingId = recording?.progress.meetingId ?? uploaded?.meetingId ?? knownMeetingId

  const isKept =
    policy === 'keep_if_received' &&
    Boolean(meetingId) &&
    (await hasArrived(api, meetingId!, recording?.progress.recordingId))
  if (meetingId && !isKept) {
    await api.deleteMeeting(meetingId).catch((refusal: unknown) => {
      if (!isRefusal(refusal, 'not_found')) throw refusal
    })
    recordDeleted({ kind: 'recap', id: meetingId })
  }
  if (recording) await store.remove(id)
  return isKept ? 'kept_on_orvo' : 'deleted'
}

async function hasArrived(
  api: OrvoApi,
  meetingId: string,
  recordingId: string | null | undefined,
): Promise<boolean> {
  try {
    return serverHasAudio(await api.getMeeting(meetingId), recordingId)
  } catch (error) {
    if (isRefusal(error, 'not_found')) return false
    throw error
  }
}

/** Deletes a meeting with the sound that still waits here for it. */
export async function deleteMeetingEverywhere(
  api: OrvoApi,
  store: RecordingStore,
  meetingId: string,
): Promise<void> {
  const { recordings } = await store.list()
  const waiting = recordings.filter(({ progress }) => progress.meetingId === meetingId)
  if (waiting.length === 0) return api.deleteMeeting(meetingId)
  for (const { id } of waiting) {
    await deleteRecordingEverywhere(api, store, id, {
      policy: 'discard',
      knownMeetingId: meetingId,
    })
  }
}

/** Empties this device of the user's recordings, as the account goes. The backend is not asked. */
export async function removeAllLocalRecordings(
  store: RecordingStore,
): Promise<{ removed: number; failed: number }> {
  // The disk may be full, and this is what makes room.
  await store.close().catch((error: unknown) => console.warn(`[recording] ${describeError(error)}`))
  return removeWhatIsLeft(store)
}

async function removeWhatIsLeft(
  store: RecordingStore,
): Promise<{ removed: number; failed: number }> {
  let removed = await store.discardRawTakes(activeTakes())
  let listing: RecordingListing
  try {
    listing = await store.list()
  } catch (error) {
    console.warn(
      `[recording] could not list the recordings on this phone to delete them: ${describeError(error)}`,
    )
    captureException(error, 'recording.delete_local')
    return { removed, failed: 1 }
  }
  for (const problem of listing.problems) {
    console.warn(`[recording] unreadable entry left on this phone: ${problem}`)
  }
  let failed = listing.problems.length
  for (const { id } of listing.recordings) {
    await cancelUpload(id)
    try {
      await store.remove(id)
      removed += 1
    } catch (error) {
      failed += 1
      console.warn(
        `[recording] could not delete recording ${id} from this phone: ${describeError(error)}`,
      )
      captureException(error, 'recording.delete_local')
    }
  }
  return { removed, failed }
}

/**
 * Another window may have been recording while its account was deleted, and have gone before it could save.
 * Once nobody is signed in, what such windows have left goes too.
 */
export function useEmptyDeletedAccounts(): void {
  const { isLoaded, isSignedIn } = useSession()
  const isSignedOut = isLoaded && !isSignedIn
  useEffect(() => {
    if (isSignedOut) void emptyDeletedAccounts()
  }, [isSignedOut])
}

async function emptyDeletedAccounts(): Promise<void> {
  try {
    for (const store of await closedStores()) await removeWhatIsLeft(store)
  } catch (error) {
    logFailure('[recording] could not empty deleted accounts', error, 'recording.delete_local')
  }
}
