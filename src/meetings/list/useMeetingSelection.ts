import type { MeetingListItem } from '@/foundations/api/meetingRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { isRefusal } from '@/foundations/errors/orvoApiError'
import { useRecordingStore } from '@/recording/store/recordingStore'
import { deleteMeetingEverywhere } from '@/recording/upload/deleteEverywhere'
import { recordDeleted } from '@/ui/deletion/deletedRecords'
import { useBulkSelection } from '@/ui/deletion/useBulkSelection'
import { useSplitPane, useWhenCovered } from '@/ui/navigation/panes/splitPane'
import {
  couldNotDeleteMeetingsTitle,
  deleteMeetingsBody,
  deleteMeetingsTitle,
} from '@/ui/stores/confirmDelete'

/** Picking meetings of the list and deleting them with what this device still holds of them. */
export function useMeetingSelection(shown: readonly MeetingListItem[]) {
  const store = useRecordingStore()
  const { closeDeleted } = useSplitPane()

  async function deleteOne(api: OrvoApi, id: string) {
    try {
      await deleteMeetingEverywhere(api, store, id)
    } catch (error) {
      // Deleted elsewhere meanwhile: gone all the same, and so is its recap beside the list.
      if (!isRefusal(error, 'not_found')) throw error
    }
    const recap = { kind: 'recap', id } as const
    closeDeleted(recap)
    recordDeleted(recap)
  }

  const selection = useBulkSelection({
    shownIds: shown.map(({ id }) => id),
    op: 'bulkDeleteMeeting',
    deleteOne,
    confirmTitle: deleteMeetingsTitle,
    confirmBody: deleteMeetingsBody,
    failureTitle: couldNotDeleteMeetingsTitle,
  })
  useWhenCovered(selection.end)
  return selection
}
