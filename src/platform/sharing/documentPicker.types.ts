export type PickedDocument = {
  uri: string
  name: string
  mimeType: string | null
  size: number | null
  lastModified: number | null
  /** Phones hand over a copy, which is ours to move; browsers lend the person's own file. */
  isCopy: boolean
}

/** Lets the person choose one file. null when they did not; an empty list is the system's mistake. */
export type PickDocument = (mediaTypes: string[]) => Promise<PickedDocument[] | null>
