import type { OrvoApi } from '@/foundations/api/orvoApi'
import type { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { forgetConsent } from '@/foundations/consent/consentMemory'
import { apiErrorFromProblem, OrvoApiError } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'
import { captureMessage } from '@/foundations/reporting/reporting'
import { keyValueStore } from '@/platform/storage/keyValueStore'
import { discardOpenSessions } from '@/recording/recorder/openSessions'
import { activeTakes } from '@/recording/store/activeTakes'
import type { RecordingStore } from '@/recording/store/recordingStore'
import { sweepUnclaimedRawTakes } from '@/recording/store/sweepTakes'
import { removeAllLocalRecordings } from '@/recording/upload/deleteEverywhere'
import { resumeReminderSync, suspendReminderSync } from '@/reminders/reminderSync'

export const deletionPendingError = (): OrvoApiError =>
  apiErrorFromProblem('account_deletion_pending', 'This account is being deleted.')

/** Whose deletion was asked for here, until nothing of them is left on this device. */
const REQUESTED_BY_KEY = 'orvo.account.deletionRequestedBy'

/** Resolves once the backend has taken the deletion on. */
export async function requestDeletion(api: OrvoApi, userId: string | null): Promise<'accepted'> {
  // The app may be closed before the answer arrives.
  if (userId) await keyValueStore.set(REQUESTED_BY_KEY, userId).catch(noteFailed)
  try {
    await api.requestDeletion()
  } catch (error) {
    // An earlier request arrived, but its answer was lost on the way.
    const isAccepted = error instanceof OrvoApiError && error.problem === 'account_deletion_pending'
    if (!isAccepted) throw error
  }
  return 'accepted'
}

const noteFailed = (error: unknown) =>
  logFailure('[account] could not note the deletion request', error, 'account.deletion_note')

type Account = {
  store: RecordingStore
  viewer: ViewerReadiness
  signOut: () => Promise<void>
}

/** Takes the account off this device once its deletion is accepted. Never rejects. */
export async function leaveDeletedAccount({ store, viewer, signOut }: Account): Promise<void> {
  await discardOpenSessions()
  const { failed } = await removeAllLocalRecordings(store)
  if (failed > 0) {
    console.warn(
      `[account] ${failed} recording(s) could not be removed from this phone after the account deletion request`,
    )
    captureMessage('account.local_cleanup', { context: { failed } })
  }
  await sweepUnclaimedRawTakes(activeTakes())
  forgetConsent()
  await keyValueStore.remove(REQUESTED_BY_KEY).catch(noteFailed)
  // Closed before signing out, so that nothing more is asked in the account's name.
  viewer.set({ state: 'failed', error: deletionPendingError() })
  suspendReminderSync()
  try {
    await signOut()
  } catch (error) {
    resumeReminderSync()
    logFailure('[account] sign out after the deletion request failed', error, 'account.sign_out')
  }
}

/** Goes on where the app was closed after this device had asked for the deletion. Never rejects. */
export async function resumeLeaving(userId: string | null, account: Account): Promise<void> {
  const requestedBy = await keyValueStore.get(REQUESTED_BY_KEY).catch(noteFailed)
  if (userId && requestedBy === userId) await leaveDeletedAccount(account)
}
