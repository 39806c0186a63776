import type { RecordReference } from './records'

export { fallbackRowIndex, type TodayRow } from './fallbackRow'

/** Marks only serve the focus handling of wide windows. */
export const todayRowData = (_id: string, _records: readonly RecordReference[]): object | null =>
  null
