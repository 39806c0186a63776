import { useSyncExternalStore } from 'react'

import { createStore } from '@/foundations/createStore'

import { recordKey, type RecordReference } from '../navigation/records'

const NONE: ReadonlySet<string> = new Set()
const deleted = createStore(NONE)

/** Pages in other tabs may still show the record. They leave when the user comes back to them. */
export const recordDeleted = (record: RecordReference): void =>
  deleted.set(new Set(deleted.get()).add(recordKey(record)))

export const forgetDeletedRecords = (): void => deleted.set(NONE)

export function useIsDeleted(record: RecordReference): boolean {
  const isDeleted = () => deleted.get().has(recordKey(record))
  return useSyncExternalStore(deleted.subscribe, isDeleted, isDeleted)
}
