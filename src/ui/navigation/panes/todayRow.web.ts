import { recordKey, type RecordReference } from '../records'

export const todayRowData = (id: string, records: readonly RecordReference[]): object | null => ({
  dataSet: { orvoTodayRow: id, orvoRecords: records.map(recordKey).join(' ') },
})
