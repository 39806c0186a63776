import { useState } from 'react'

import { useRecordingStore } from '@/recording/store/recordingStore'
import { recordDeleted } from '@/ui/deletion/deletedRecords'
import { useBulkSelection } from '@/ui/deletion/useBulkSelection'
import { useSplitPane } from '@/ui/navigation/panes/splitPane'
import {
  couldNotDeletePeopleTitle,
  deletePeopleBody,
  deletePeopleTitle,
} from '@/ui/stores/confirmDelete'

import { deletePersonEverywhere } from './deletePersonEverywhere'
import type { PeopleList } from './usePeopleList'

type Listed = Pick<PeopleList, 'entries' | 'isCurrent' | 'identity' | 'text'>

/** Picking people of the list and deleting them. Another search or filter starts afresh. */
export function usePeopleSelection(list: Listed, onScreen: boolean) {
  const recordings = useRecordingStore()
  const { closeDeleted } = useSplitPane()
  const { entries, isCurrent, identity, text } = list

  const key = JSON.stringify([identity?.id, text, onScreen])
  const [scope, setScope] = useState({ key, generation: 0 })
  if (scope.key !== key) setScope({ key, generation: scope.generation + 1 })

  return useBulkSelection({
    shownIds: isCurrent
      ? entries.flatMap((entry) => (entry.kind === 'person' ? [entry.person.id] : []))
      : [],
    op: 'bulkDeletePerson',
    async deleteOne(api, id) {
      await deletePersonEverywhere(api, recordings, id)
      const person = { kind: 'person', id } as const
      closeDeleted(person)
      recordDeleted(person)
    },
    confirmTitle: deletePeopleTitle,
    confirmBody: deletePeopleBody,
    failureTitle: couldNotDeletePeopleTitle,
    scopeGeneration: scope.generation,
    onScreen,
  })
}
