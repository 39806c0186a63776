import 'fake-indexeddb/auto'

// Node's own clone loses Blobs between Jest's worlds. Ours are never changed, so copy around them.
const copied = (value: unknown): unknown => {
  if (value === null || typeof value !== 'object' || value instanceof Blob) return value
  if (Array.isArray(value)) return value.map(copied)
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [key, copied(inner)]))
}
globalThis.structuredClone = copied as typeof structuredClone
