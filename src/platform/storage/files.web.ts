import { openDB } from 'idb'

import type { Files } from './files.types'

// Browsers have no files of an app's own, and the phone's file module is an empty shell here. IndexedDB
// keeps Blobs on disk, so a recording survives a reload and is never held in memory whole.
type Entry = { blob: Blob | null; modifiedAt: number }

const database = () =>
  (opened ??= openDB('orvo-files', 1, {
    upgrade: (db) => void db.createObjectStore('entries'),
    // Another tab wants a newer layout: let go, the next call opens it again.
    blocking: (_from, _to, event) => {
      opened = undefined
      ;(event.target as IDBDatabase).close()
    },
    terminated: () => {
      opened = undefined
    },
  }).catch((error: unknown) => {
    opened = undefined
    throw error
  }))
let opened: ReturnType<typeof openDB> | undefined

const SCHEME = 'file:///'
const isKept = (address: string) => address.startsWith(SCHEME)
const keyOf = (address: string) => address.replace(/\/+$/, '')
/** All that lies in a folder, at any depth: "0" is the character after "/". */
const inside = (folder: string) =>
  IDBKeyRange.bound(`${keyOf(folder)}/`, `${keyOf(folder)}0`, false, true)

const read = async (address: string) =>
  (await (await database()).get('entries', keyOf(address))) as Entry | undefined

/** The content itself. Picked files and recorder output come as "blob:" addresses. */
export async function blobAt(address: string): Promise<Blob> {
  if (!isKept(address)) return (await fetch(address)).blob()
  const blob = (await read(address))?.blob
  if (!blob) throw new Error('There is no file at this address')
  return blob
}

export async function writeBlob(address: string, blob: Blob): Promise<void> {
  const db = await database()
  await db.put('entries', { blob, modifiedAt: Date.now() } satisfies Entry, keyOf(address))
}

/** All that lies below an address, in the order of its names. One call: thousands of them take long. */
export async function blobsInside(address: string): Promise<Blob[]> {
  const entries = (await (await database()).getAll('entries', inside(address))) as Entry[]
  return entries.flatMap(({ blob }) => blob ?? [])
}

/** Removes what lies below an address, and leaves what lies at it. */
export async function removeInside(address: string): Promise<void> {
  await (await database()).delete('entries', inside(address))
}

export const files: Files = {
  documents: `${SCHEME}documents/`,
  cache: `${SCHEME}cache/`,

  async stat(address) {
    const entry = isKept(address)
      ? await read(address)
      : await blobAt(address).then(
          (blob) => ({ blob, modifiedAt: null }),
          () => undefined,
        )
    const isFolder = entry ? !entry.blob : isKept(address) && (await holdsAnything(address))
    return {
      exists: Boolean(entry) || isFolder,
      isFolder,
      sizeInBytes: entry?.blob?.size ?? 0,
      modifiedAt: entry?.modifiedAt ?? null,
    }
  },

  async list(folder) {
    const keys = (await (await database()).getAllKeys('entries', inside(folder))) as string[]
    const start = keyOf(folder).length + 1
    return [...new Set(keys.map((key) => key.slice(start).split('/')[0] ?? ''))]
  },

  async makeFolder(folder) {
    const db = await database()
    const known = (await read(folder)) !== undefined
    if (!known)
      await db.put('entries', { blob: null, modifiedAt: Date.now() } satisfies Entry, keyOf(folder))
  },

  readText: async (address) => (await blobAt(address)).text(),
  readStart: async (address, count) =>
    new Uint8Array(await (await blobAt(address)).slice(0, count).arrayBuffer()),
  writeText: (address, text) => writeBlob(address, new Blob([text], { type: 'text/plain' })),
  writeBytes: (address, bytes) => writeBlob(address, new Blob([new Uint8Array(bytes)])),

  async move(from, to) {
    if (keyOf(from) === keyOf(to)) return
    const transaction = (await database()).transaction('entries', 'readwrite')
    const entry = (await transaction.store.get(keyOf(from))) as Entry | undefined
    if (!entry?.blob) {
      await transaction.done
      throw new Error('There is no file to move')
    }
    await Promise.all([
      transaction.store.put(entry, keyOf(to)),
      transaction.store.delete(keyOf(from)),
      transaction.done,
    ])
  },

  copy: async (from, to) => writeBlob(to, await blobAt(from)),

  async remove(address) {
    if (!isKept(address)) return URL.revokeObjectURL(address)
    const transaction = (await database()).transaction('entries', 'readwrite')
    await Promise.all([
      transaction.store.delete(keyOf(address)),
      transaction.store.delete(inside(address)),
      transaction.done,
    ])
  },

  async playableAddress(address) {
    const url = URL.createObjectURL(await blobAt(address))
    return { address: url, release: () => URL.revokeObjectURL(url) }
  },
}

async function holdsAnything(folder: string): Promise<boolean> {
  return (await (await database()).getKey('entries', inside(folder))) !== undefined
}
