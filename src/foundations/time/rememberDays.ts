/**
 * Lists work out the days of all their records again with each page and each keystroke, and a zone's clocks
 * are slow to read on phones. So the day of a record is kept for as long as the record is.
 */
export function rememberDays<Item extends object>(
  read: (item: Item, zone: string) => string | null,
): (item: Item, zone: string) => string | null {
  const known = new WeakMap<Item, { zone: string; day: string | null }>()
  return (item, zone) => {
    const last = known.get(item)
    if (last?.zone === zone) return last.day
    const day = read(item, zone)
    known.set(item, { zone, day })
    return day
  }
}
