import { blobsInside, files, removeInside, writeBlob } from '../storage/files.web'
import type { JoinTake } from './takeParts.types'

// A browser hands a recording over piece by piece. Each is kept at once, below the address of the take,
// so that a reload in the middle of a conversation loses no more than the last of them.

export const writeTakePart = (address: string, index: number, part: Blob): Promise<void> =>
  writeBlob(`${address}/${String(index).padStart(8, '0')}`, part)

export const joinTake: JoinTake = async (address) => {
  const parts = await blobsInside(address)
  if (parts.length === 0) return
  // A file here means that the page went away after joining, before it had cleaned up.
  if ((await files.stat(address)).isFolder) {
    await writeBlob(address, new Blob(parts, { type: parts[0]?.type }))
  }
  await removeInside(address)
}
