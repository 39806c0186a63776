import type { OrvoApi } from '@/foundations/api/orvoApi'

import type { RecordingStore } from '../store/recordingStore'

export type DeletionPolicy = 'discard' | 'keep_if_received'
export type DeletionOutcome = 'deleted' | 'kept_on_orvo'

export async function deleteRecordingEverywhere(
  api: OrvoApi,
  store: RecordingStore,
  id: string,
  options: { policy: DeletionPolicy; knownMeetingId?: string | null },
): Promise<DeletionOutcome> {
  throw new Error(String([api, store, id, options]))
}

export async function deleteMeetingEverywhere(
  api: OrvoApi,
  store: RecordingStore,
  meetingId: string,
): Promise<void> {
  throw new Error(String([api, store, meetingId]))
}

export async function removeAllLocalRecordings(
  store: RecordingStore,
): Promise<{ removed: number; failed: number }> {
  throw new Error(String(store))
}
