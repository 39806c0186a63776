import { useEffect, useLayoutEffect, useSyncExternalStore } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { Recap } from '@/foundations/api/meetingRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { useApiMutation } from '@/foundations/queries/useApiMutation'

import {
  type ActionItemEdits,
  createActionItemEdits,
  type EditFailure,
  itemsOf,
  type SaveRequest,
  shownItems,
} from './actionItemEdits'
import type { ActionItemChange, ActionItemKey } from './actionItems'
import { failureMessage, ITEM_GONE } from './actionItemWording'

// A meeting can be left while its edits are on their way, and be open in two tabs. All of its lists
// share one queue, or the second list's edits would be refused for those of the first. The queues
// belong to the account's backend, and go with it.
const editsByBackend = new WeakMap<OrvoApi, Map<string, ActionItemEdits>>()

function editsOf(api: OrvoApi, meetingId: string): ActionItemEdits {
  const byMeeting = editsByBackend.get(api) ?? new Map<string, ActionItemEdits>()
  editsByBackend.set(api, byMeeting)
  const edits = byMeeting.get(meetingId) ?? createActionItemEdits(meetingId)
  byMeeting.set(meetingId, edits)
  return edits
}

/** The action items of a team meeting as they are shown, and the way to change them. */
export function useActionItemEdits(
  meetingId: string,
  recap: Pick<Recap, 'id' | 'version' | 'content'>,
) {
  const edits = editsOf(useApi(), meetingId)
  const state = useSyncExternalStore(edits.subscribe, edits.get, edits.get)
  const { mutate: save } = useApiMutation(
    'updateRecap',
    async (api, { meetingId, baseVersion, actionItems, onError }: SaveRequest) => {
      try {
        const content = { kind: 'internal' as const, actionItems }
        return await api.updateRecap(meetingId, { baseVersion, content })
      } catch (error) {
        onError(error)
        throw error
      }
    },
  )
  // Before the screen is drawn: an edit made on what it shows must be based on it.
  useLayoutEffect(() => edits.seen(itemsOf(recap)), [edits, recap])
  useEffect(() => edits.forgetFailure, [edits])

  return {
    items: shownItems(itemsOf(recap), state),
    saving: state.queue.length > 0,
    error: state.failure && failureText(state.failure),
    change: (key: ActionItemKey, change: ActionItemChange) => edits.change(key, change, save),
    reportGone: edits.reportGone,
  }
}

const failureText = (failure: EditFailure): string =>
  failure.kind === 'gone' ? ITEM_GONE : failureMessage(failure.change, failure.error)
