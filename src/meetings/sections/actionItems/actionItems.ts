import type { ActionItem } from '@/foundations/api/meetingRecords'

/**
 * Items carry no id. A task is known by its words, and equal tasks by their order, so that the same
 * one is found again in a newer list.
 */
export type ActionItemKey = { task: string; occurrence: number }

export type ActionItemChange =
  | { kind: 'done'; done: boolean }
  | { kind: 'owner'; owner: string | null }
  | { kind: 'dueDate'; dueDate: string | null }

/** An item with its place in the recap's own list. */
export type IndexedItem = { item: ActionItem; index: number }

export const openCount = (items: readonly ActionItem[]): number =>
  items.filter(({ done }) => !done).length

/** As they are read: what is open first, otherwise in the recap's order. */
export function orderedItems(items: readonly ActionItem[]): IndexedItem[] {
  const indexed = items.map((item, index) => ({ item, index }))
  return [...indexed.filter(({ item }) => !item.done), ...indexed.filter(({ item }) => item.done)]
}

/** The same, except that rows named by `frozen` keep the places they had. */
export function displayOrder(
  items: readonly ActionItem[],
  frozen: readonly string[] | null,
): IndexedItem[] {
  const ordered = orderedItems(items)
  if (!frozen) return ordered
  const rows = new Map(ordered.map((row) => [keyString(itemKey(items, row.index)), row]))
  const kept = frozen.flatMap((key) => rows.get(key) ?? [])
  return [...kept, ...ordered.filter((row) => !kept.includes(row))]
}

export function itemKey(items: readonly ActionItem[], index: number): ActionItemKey {
  const task = items[index]!.task
  return { task, occurrence: items.slice(0, index).filter((item) => item.task === task).length }
}

export const keyString = ({ task, occurrence }: ActionItemKey): string => `${occurrence}:${task}`

/** The place of an item in this list, or -1. */
export function findItem(items: readonly ActionItem[], key: ActionItemKey): number {
  let earlier = 0
  return items.findIndex(({ task }) => task === key.task && earlier++ === key.occurrence)
}

/** The whole list with one item changed; null when that item is no longer in it. */
export function applyEdit(
  items: readonly ActionItem[],
  key: ActionItemKey,
  change: ActionItemChange,
): ActionItem[] | null {
  const index = findItem(items, key)
  return index < 0
    ? null
    : items.map((item, place) => (place === index ? changed(item, change) : item))
}

function changed(item: ActionItem, change: ActionItemChange): ActionItem {
  if (change.kind === 'owner') return { ...item, owner: change.owner }
  if (change.kind === 'dueDate') return { ...item, dueDate: change.dueDate }
  const { done: _done, ...open } = item
  return change.done ? { ...open, done: true } : open
}

/** Whether the item would stay as it is. A tick is always worth saving. */
export function changesNothing(item: ActionItem, change: ActionItemChange): boolean {
  if (change.kind === 'owner') return (item.owner ?? null) === change.owner
  return change.kind === 'dueDate' && (item.dueDate ?? null) === change.dueDate
}
