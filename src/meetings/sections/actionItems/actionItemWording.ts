import { userMessageFor } from '@/foundations/errors/errorTexts'
import { isOrvoApiError } from '@/foundations/errors/orvoApiError'

import type { ActionItemChange } from './actionItems'

export const ITEM_GONE =
  'That task is no longer in the list, so nothing was changed. It was changed somewhere else.'

export function changeName(change: ActionItemChange): string {
  switch (change.kind) {
    case 'done':
      return change.done ? 'the tick' : 'the untick'
    case 'owner':
      return change.owner === null ? 'removing the owner' : 'the owner'
    case 'dueDate':
      return change.dueDate === null ? 'removing the date' : 'the date'
  }
}

export function failureMessage(change: ActionItemChange, error: unknown): string {
  const notSaved = `Could not save ${changeName(change)}`
  return isOrvoApiError(error) && error.problem === 'version_conflict'
    ? `${notSaved}: this list changed somewhere else at the same moment. Check the list and make the change again if it is still needed.`
    : `${notSaved}. ${userMessageFor(error)}`
}
