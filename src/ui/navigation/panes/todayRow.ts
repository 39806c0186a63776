import type { RecordReference } from '../records'

/** Marks only serve the focus handling of wide windows. */
export const todayRowData = (_id: string, _records: readonly RecordReference[]): object | null =>
  null
