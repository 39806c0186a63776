import { memo, type ReactNode } from 'react'

type RowsProps<Item> = { items: readonly Item[]; children: (item: Item) => ReactNode }

/** Draws each record's row, and again only once that record has changed. */
export function Rows<Item extends { id: string }>({ items, children }: RowsProps<Item>) {
  return items.map((item) => <Row key={item.id} item={item} draw={children as DrawRow} />)
}

type DrawRow = (item: unknown) => ReactNode

// The compiler remembers what a list is made of, not the single rows of it.
const Row = memo(function Row({ item, draw }: { item: unknown; draw: DrawRow }) {
  return draw(item)
})
