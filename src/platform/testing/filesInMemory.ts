import type { Files, StoredFile } from '../storage/files.types'

/**
 * What goes wrong at a change of the disk. "dies" is the death of the app, before or after the change:
 * the call never ends. "fails" rejects.
 */
export type DiskFault = 'dies before' | 'dies halfway' | 'dies after' | 'fails'

type Entry = { content: string; modifiedAt: number }

/** A disk that outlives the app, so that a test can kill the one and look at the other. */
class Disk {
  private entries = new Map<string, Entry>()
  private fault: { at: number; kind: DiskFault } | null = null
  private run = 0
  /** Changes made since the app started. */
  changes = 0
  /** A full disk still moves and deletes. */
  isFull = false

  /** Breaks the change that comes after `changes` others. */
  breakAt(changes: number, kind: DiskFault): void {
    this.fault = { at: this.changes + changes, kind }
  }

  /** The app starts anew. Whatever its last run was waiting for never comes. */
  restart(): void {
    this.run += 1
    this.changes = 0
    this.fault = null
  }

  clear(): void {
    this.restart()
    this.isFull = false
    this.entries.clear()
  }

  put(address: string, content: string): void {
    this.entries.set(address, { content, modifiedAt: Date.now() })
  }

  contentOf(address: string): string | undefined {
    return this.entries.get(address)?.content
  }

  addresses(): string[] {
    return [...this.entries.keys()].sort()
  }

  entryAt(address: string): Entry {
    const entry = this.entries.get(address)
    if (!entry) throw new Error(`There is no file '${address}'`)
    return entry
  }

  remove(address: string): void {
    for (const known of this.addresses()) {
      if (known === address || known.startsWith(asFolder(address))) this.entries.delete(known)
    }
  }

  async read<Value>(answer: () => Value): Promise<Value> {
    const { run } = this
    await Promise.resolve()
    return run === this.run ? answer() : never()
  }

  async change(apply: () => void, applyHalf: () => void = () => {}): Promise<void> {
    const { run } = this
    await Promise.resolve()
    if (run !== this.run) return never()
    const fault = this.fault?.at === this.changes ? this.fault.kind : null
    this.changes += 1
    if (fault === 'fails') throw new Error("The disk refuses the file 'Talk with Lena.m4a'")
    if (fault === 'dies halfway') applyHalf()
    if (fault === 'dies before' || fault === 'dies halfway') return never()
    apply()
    if (fault === 'dies after') return never()
  }

  async write(address: string, content: () => string): Promise<void> {
    const writeHalf = () => this.put(address, content().slice(0, content().length / 2))
    await this.change(() => {
      if (!this.isFull) return this.put(address, content())
      writeHalf()
      throw new Error('ENOSPC: no space left on device')
    }, writeHalf)
  }
}

const never = () => new Promise<never>(() => {})
const asFolder = (address: string) => (address.endsWith('/') ? address : `${address}/`)

export const disk = new Disk()

const documents = 'file:///documents/'

/** Stands in for the files port. */
export const files: Files = {
  documents,
  cache: 'file:///cache/',

  stat: (address) =>
    disk.read((): StoredFile => {
      const content = disk.contentOf(address)
      const isFolder =
        content === undefined && disk.addresses().some((it) => it.startsWith(asFolder(address)))
      return {
        exists: content !== undefined || isFolder,
        isFolder,
        sizeInBytes: content?.length ?? 0,
        modifiedAt: content === undefined ? null : disk.entryAt(address).modifiedAt,
      }
    }),

  list: (folder) =>
    disk.read(() => {
      const start = asFolder(folder)
      const inside = disk.addresses().filter((address) => address.startsWith(start))
      return [...new Set(inside.map((address) => address.slice(start.length).split('/')[0] ?? ''))]
    }),

  makeFolder: () => disk.change(() => {}),
  readText: (address) => disk.read(() => disk.entryAt(address).content),
  readStart: (address, count) =>
    disk.read(() =>
      Uint8Array.from(disk.entryAt(address).content.slice(0, count), (char) => char.charCodeAt(0)),
    ),
  writeText: (address, text) => disk.write(address, () => text),
  writeBytes: (address, bytes) => disk.write(address, () => String.fromCharCode(...bytes)),

  // iOS removes the old file before it moves the new one.
  move: (from, to) =>
    disk.change(
      () => {
        const { content } = disk.entryAt(from)
        disk.remove(from)
        disk.put(to, content)
      },
      () => disk.remove(to),
    ),

  copy: (from, to) => disk.write(to, () => disk.entryAt(from).content),
  remove: (address) => disk.change(() => disk.remove(address)),
  playableAddress: async (address) => ({ address, release: () => {} }),
}
