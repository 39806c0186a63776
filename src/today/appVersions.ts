const VERSION_SHAPE = /^\d{1,5}(\.\d{1,5}){0,3}$/

const numbersOf = (version: unknown): number[] | null => {
  const text = typeof version === 'string' ? version.trim() : ''
  return VERSION_SHAPE.test(text) ? text.split('.').map(Number) : null
}

/** Negative when the first is older, null when either is no version. A missing part counts as 0. */
export function compareVersions(first: unknown, second: unknown): number | null {
  const one = numbersOf(first)
  const other = numbersOf(second)
  if (!one || !other) return null
  const length = Math.max(one.length, other.length)
  for (let index = 0; index < length; index++) {
    const difference = (one[index] ?? 0) - (other[index] ?? 0)
    if (difference !== 0) return difference
  }
  return 0
}

export type UpdateState = 'required' | 'available' | 'current'

export function updateState(
  installed: unknown,
  { latest, minimum }: { latest: string | null; minimum: string | null },
): UpdateState {
  const isOlderThan = (version: string | null) => (compareVersions(installed, version) ?? 0) < 0
  if (isOlderThan(minimum)) return 'required'
  return isOlderThan(latest) ? 'available' : 'current'
}
