export type StoredFile = {
  exists: boolean
  isFolder: boolean
  sizeInBytes: number
  modifiedAt: number | null
}

/**
 * Files by address. Every address begins with `documents` (kept until deleted) or `cache` (the system
 * may clear it) and both end in "/". On the web the same addresses lie in IndexedDB.
 * A failed operation rejects.
 */
export type Files = {
  documents: string
  cache: string
  /** Never rejects for an address that names nothing: `exists` is false then. */
  stat(address: string): Promise<StoredFile>
  /** The names in a folder, without the folder; an absent folder holds none. */
  list(folder: string): Promise<string[]>
  /** Makes a folder with its parents; one that exists already is fine. */
  makeFolder(folder: string): Promise<void>
  readText(address: string): Promise<string>
  /** The first bytes of a file, fewer when it is shorter. */
  readStart(address: string, count: number): Promise<Uint8Array>
  writeText(address: string, text: string): Promise<void>
  writeBytes(address: string, bytes: Uint8Array): Promise<void>
  /**
   * Moves over an older file of that name. iOS removes the older one first: if the app dies in between,
   * the new file still lies at `from`, so whoever writes by way of a temporary name also reads it there.
   */
  move(from: string, to: string): Promise<void>
  /** `from` may also be an address of a picked or shared file, or of a Blob on the web. */
  copy(from: string, to: string): Promise<void>
  /** Removes a file or a folder with all in it; an absent one is fine. Also lets go of a Blob's address. */
  remove(address: string): Promise<void>
  /** An address that a player or an image can open. On the web an object URL; release it after use. */
  playableAddress(address: string): Promise<{ address: string; release: () => void }>
}
