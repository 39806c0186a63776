import type { OrvoApi } from '@/foundations/api/orvoApi'
import { isRefusal } from '@/foundations/errors/orvoApiError'
import { logFailure } from '@/foundations/reporting/logFailure'
import type { RecordingStore } from '@/recording/store/recordingStore'

/** Deletes a person, and takes them off the recordings that still wait on this device. */
export async function deletePersonEverywhere(
  api: Pick<OrvoApi, 'deletePerson'>,
  recordingStore: Pick<RecordingStore, 'forgetPerson'>,
  personId: string,
): Promise<void> {
  try {
    await api.deletePerson(personId)
  } catch (error) {
    // Already gone, as was wanted.
    if (!isRefusal(error, 'not_found')) throw error
  }
  try {
    const count = await recordingStore.forgetPerson(personId)
    if (count > 0) {
      console.log(`[people] took a deleted person off ${count} recording(s) waiting to upload`)
    }
  } catch (error) {
    logFailure(
      '[people] could not update the recordings waiting to upload after a delete',
      error,
      'people.forget_local',
    )
  }
}
