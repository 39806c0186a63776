import { recordKey, type RecordReference } from '../records'
import { fallbackRowIndex } from './fallbackRow'

export const todayRowData = (id: string, records: readonly RecordReference[]): object | null => ({
  dataSet: { orvoTodayRow: id, orvoRecords: records.map(recordKey).join(' ') },
})

/**
 * Puts the focus on a row of Today: the one that `origin` belonged to, else one about the same record,
 * else the first. False without rows.
 */
export function focusTodayRow(
  list: HTMLElement | null,
  origin: HTMLElement | null,
  record: string | null,
): boolean {
  const rows = [...(list?.querySelectorAll<HTMLElement>('[data-orvo-today-row]') ?? [])]
  // A row that has left the page still holds what stood in it.
  const id = origin?.closest<HTMLElement>('[data-orvo-today-row]')?.dataset.orvoTodayRow
  const marks = rows.map(({ dataset }) => ({
    id: dataset.orvoTodayRow ?? '',
    records: dataset.orvoRecords?.split(' ') ?? [],
  }))
  const row = rows[fallbackRowIndex(marks, id ?? null, record)]
  const control = row?.querySelector<HTMLElement>('a, button, [tabindex="0"]')
  control?.focus()
  return Boolean(control)
}
