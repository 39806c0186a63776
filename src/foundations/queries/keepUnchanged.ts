/**
 * The new value, made of the old one's parts wherever they are equal. Every live answer comes as new
 * objects; a screen that gets the known ones back draws only what changed.
 */
export function keepUnchanged(before: unknown, next: unknown): unknown {
  if (Object.is(before, next)) return before
  if (Array.isArray(before) && Array.isArray(next)) {
    const known = recordsById(before)
    const parts = next.map((part, index) =>
      keepUnchanged(known.get(idOf(part)) ?? before[index], part),
    )
    const same = parts.length === before.length && parts.every((part, at) => part === before[at])
    return same ? before : parts
  }
  if (!isFields(before) || !isFields(next)) return next
  const keys = Object.keys(next)
  const parts = keys.map((key) => [key, keepUnchanged(before[key], next[key])] as const)
  const same =
    keys.length === Object.keys(before).length &&
    parts.every(([key, part]) => key in before && Object.is(part, before[key]))
  return same ? before : Object.fromEntries(parts)
}

type Fields = Record<string, unknown>

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype

const idOf = (value: unknown) => (isFields(value) ? value.id : undefined)

/** Records move about in a list, so each is compared with itself. */
function recordsById(list: readonly unknown[]): Map<unknown, unknown> {
  const known = new Map<unknown, unknown>()
  for (const record of list) if (idOf(record) !== undefined) known.set(idOf(record), record)
  return known
}
