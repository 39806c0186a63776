import type { ReactNode } from 'react'

import type { PagesResult } from '@/foundations/queries/useOrvoPages'

import { Button } from '../controls/Button'
import { Screen } from '../screen/Screen'
import { EmptyView } from '../states/EmptyView'
import { ErrorView } from '../states/ErrorView'
import { LoadingView } from '../states/LoadingView'
import { StaleNotice } from '../states/StaleNotice'
import { Panel } from './Panel'
import { Rows } from './Rows'

type PagedListProps<Item> = {
  pages: PagesResult<Item>
  empty: string
  /** Shown above the rows, and above an empty list. */
  notices?: ReactNode
  children: (item: Item) => ReactNode
}

/** A list the backend gives page by page, with its waiting, failed and empty states. */
export function PagedList<Item extends { id: string }>({
  pages,
  empty,
  notices,
  children,
}: PagedListProps<Item>) {
  const { first, items, hasMore, loading, loadMore } = pages
  if (!first.data) {
    return first.status === 'error' ? (
      <ErrorView error={first.error} onRetry={() => void first.reload()} />
    ) : (
      <LoadingView />
    )
  }
  return (
    <Screen columnKind="list" refreshing={first.refreshing} onRefresh={() => void first.refresh()}>
      {first.status === 'error' ? <StaleNotice error={first.error} /> : null}
      {notices}
      {items.length ? (
        <Panel rows>
          <Rows items={items}>{children}</Rows>
        </Panel>
      ) : (
        <EmptyView title={empty} />
      )}
      {hasMore || pages.error ? (
        <Button
          label={pages.error ? 'Try again' : 'Show more'}
          loading={loading}
          onPress={loadMore}
        />
      ) : null}
    </Screen>
  )
}
