import { useState } from 'react'

import type { Page } from '@/foundations/api/accountRecords'
import { useViewerReadiness } from '@/foundations/api/backendContext'
import { functionName } from '@/foundations/api/functionReferences'
import { useViewerStatus } from '@/foundations/api/viewerReadiness'
import type { OrvoApiError } from '@/foundations/errors/orvoApiError'

import { type AnyPage, itemsOf, nextCursorOf, repairCursors } from './pages'
import { type QueryArguments, queryKey, useQueryStore } from './queryStore'
import { shownError, useAnswers } from './useAnswers'
import { type QueryReference, type QueryResult, useOrvoQuery } from './useOrvoQuery'

export type CursorPages<PageShape> = {
  first: QueryResult<PageShape>
  /** All pages that have arrived, in order. */
  pages: PageShape[]
  hasMore: boolean
  /** A later page is on its way. */
  loading: boolean
  /** The failure of a later page; that of the first page is in `first`. */
  error: OrvoApiError | null
  pageCount: number
  /** Asks for the next page, or again for the one that failed. */
  loadMore: () => void
}

export type PagesResult<Item> = Omit<CursorPages<Page<Item>>, 'pages'> & {
  /** The items of all pages so far, each once. */
  items: Item[]
}

/** Follows a list that the backend gives page by page. */
export function useOrvoPages<Item extends { id: string }, Arguments extends QueryArguments = any>(
  query: QueryReference<Arguments, Page<Item>>,
  args: Arguments | 'skip',
): PagesResult<Item> {
  const { pages, ...paging } = useCursorPages<Page<Item>>(query, args)
  return { ...paging, items: itemsOf(pages) }
}

/** The same for a list whose pages hold more than a run of items. */
export function useCursorPages<PageShape extends AnyPage, Arguments extends QueryArguments = any>(
  query: QueryReference<Arguments, PageShape>,
  args: Arguments | 'skip',
): CursorPages<PageShape> {
  const store = useQueryStore()
  const live = useViewerStatus(useViewerReadiness()).state === 'ready' && args !== 'skip'
  const first = useOrvoQuery<PageShape>(query, args)

  const baseKey = queryKey(query, args)
  const [paging, setPaging] = useState({ baseKey, cursors: [] as readonly string[] })
  const cursors = paging.baseKey === baseKey ? paging.cursors : []

  const requests = cursors.map((cursor) => {
    const pageArgs = { ...(args as QueryArguments), cursor }
    const op = `next page of ${functionName(query)}`
    return { key: queryKey(query, pageArgs), query, args: pageArgs, op }
  })
  const later = useAnswers(requests, live)
  const pages = [
    first.data ?? undefined,
    ...later.map(({ lastGood }) => lastGood?.value as PageShape | undefined),
  ]

  const repaired = repairCursors(pages, cursors)
  if (paging.baseKey !== baseKey || repaired !== cursors) setPaging({ baseKey, cursors: repaired })

  const failed = later.findIndex(shownError)
  const nextCursor = nextCursorOf(pages.at(-1))

  return {
    first,
    pages: pages.filter((page) => page !== undefined),
    hasMore: nextCursor !== null,
    loading: later.some((page) => !page.lastGood && !shownError(page)),
    error: failed === -1 ? null : shownError(later[failed]!),
    pageCount: 1 + cursors.length,
    loadMore: () => {
      if (!live) return
      if (failed !== -1) {
        store.retryNow(requests[failed]!.key)
        return
      }
      if (nextCursor === null) return
      setPaging((current) =>
        // A second quick call was made for the same list and must not add the page twice.
        current.baseKey === baseKey && current.cursors.length === cursors.length
          ? { baseKey, cursors: [...current.cursors, nextCursor] }
          : current,
      )
    },
  }
}
