export type FileNow = {
  exists: boolean
  /** null when the system does not tell. */
  sizeInBytes: number | null
  modifiedAt: number | null
}

/**
 * The few file steps that must be over before anything else runs: a shared file can be taken back, or
 * its place cleaned, between two steps that wait. A failed step throws.
 */
export type FilesNow = {
  stat(address: string): FileNow
  /** The addresses of the files in a folder, without its sub-folders; an absent folder holds none. */
  filesIn(folder: string): string[]
  readText(address: string): string
  /** Makes the file if there is none; a reader may meet it half-written. */
  writeText(address: string, text: string): void
  makeFolder(folder: string): void
  /** With all that is in it. */
  removeFolder(folder: string): void
  /** Holds everything up for as long as the copy takes. */
  copy(from: string, to: string): void
  remove(address: string): void
  /** The folder that an iPhone lets this app share with its extensions. */
  sharedContainer(groupId: string): string | null
}
