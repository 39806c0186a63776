import type { OpenPromiseItem, PromiseStatus } from '@/foundations/api/meetingRecords'

/** How a promise was closed on this screen. */
export type ClosedStatus = Exclude<PromiseStatus, 'open'>

export type HeldPromise = {
  row: OpenPromiseItem
  status: ClosedStatus
  /** Where it stood among all promises when it was closed. */
  position: number
  /** The backend has taken the change. */
  isSettled: boolean
}
export type HeldPromises = ReadonlyMap<string, HeldPromise>

export type TodayPromise = { row: OpenPromiseItem; closed: ClosedStatus | null }

/** A closed promise that the backend lists again was opened again, here or elsewhere. */
export function withoutReopened(
  held: HeldPromises,
  listed: readonly OpenPromiseItem[],
): HeldPromises {
  const reopened = listed.filter(({ id }) => held.get(id)?.isSettled)
  if (reopened.length === 0) return held
  const left = new Map(held)
  for (const { id } of reopened) left.delete(id)
  return left
}

/** The backend's open promises, with those just closed still in their places. */
export function mergePromises(
  listed: readonly OpenPromiseItem[],
  held: HeldPromises,
): TodayPromise[] {
  const merged: TodayPromise[] = listed.map((row) => ({
    row,
    closed: held.get(row.id)?.status ?? null,
  }))
  const listedIds = new Set(listed.map(({ id }) => id))
  const gone = [...held.values()]
    .filter(({ row }) => !listedIds.has(row.id))
    .sort((one, other) => one.position - other.position)
  for (const { row, status, position } of gone) {
    merged.splice(Math.min(position, merged.length), 0, { row, closed: status })
  }
  return merged
}
