export type TodayRow = { id: string; records: readonly string[] }

/** The row of Today that takes the focus once the one that had it has changed; -1 without rows. */
export function fallbackRowIndex(
  rows: readonly TodayRow[],
  rowId: string | null,
  record: string | null,
): number {
  if (!rows.length) return -1
  const same = rows.findIndex(({ id }) => id === rowId)
  if (same >= 0) return same
  return Math.max(
    0,
    rows.findIndex(({ records }) => record !== null && records.includes(record)),
  )
}
