import type { Page } from '@/foundations/api/accountRecords'

export type AnyPage = Pick<Page<unknown>, 'nextCursor'>

/** An empty cursor ends the list as none does. */
export const nextCursorOf = (page: AnyPage | undefined): string | null => page?.nextCursor || null

/**
 * The cursors of the later pages after the pages before them changed. `pages` holds the first page and
 * then one for each cursor; one that has not arrived says nothing about the page after it.
 */
export function repairCursors(
  pages: readonly (AnyPage | undefined)[],
  cursors: readonly string[],
): readonly string[] {
  for (const [index, cursor] of cursors.entries()) {
    const page = pages[index]
    if (!page) continue
    const next = nextCursorOf(page)
    if (next === null) return cursors.slice(0, index)
    // The page after this one is asked anew, so its own next cursor no longer counts.
    if (next !== cursor) return [...cursors.slice(0, index), next, ...cursors.slice(index + 1)]
  }
  return cursors
}

/** Everything on the pages. An item that moved while paging is listed where it first stands. */
export function itemsOf<Item extends { id: string }>(pages: readonly Page<Item>[]): Item[] {
  const items = new Map<string, Item>()
  for (const item of pages.flatMap((page) => page.items)) {
    if (!items.has(item.id)) items.set(item.id, item)
  }
  return [...items.values()]
}
