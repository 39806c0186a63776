import { blobAt, files, writeBlob } from './files.web'
import type { HoldTake, IsHeldElsewhere, JoinTake } from './takeParts.types'

// A browser hands a recording over piece by piece. Each is kept at once, below the address of the take,
// so that a reload in the middle of a conversation loses no more than the last of them.

export const writeTakePart = (address: string, index: number, part: Blob): Promise<void> =>
  writeBlob(`${address}/${String(index).padStart(8, '0')}`, part)

export const joinTake: JoinTake = async (address) => {
  const names = (await files.list(address)).sort()
  if (names.length === 0) return
  const parts = names.map((name) => `${address}/${name}`)
  // A file here means that the page went away after joining, before it had cleaned up.
  if ((await files.stat(address)).isFolder) {
    const pieces = await Promise.all(parts.map(blobAt))
    await writeBlob(address, new Blob(pieces, { type: pieces[0]?.type }))
  }
  await Promise.all(parts.map(files.remove))
}

// The browser frees a lock when its page goes away, however it goes.
const lockOf = (address: string) => `orvo-take ${address}`
const heldHere = new Set<string>()

export const holdTake: HoldTake = (address) => {
  if (heldHere.has(address)) return
  heldHere.add(address)
  // Otherwise a browser short of space may clear what waits here.
  navigator.storage?.persist?.().catch(() => {})
  void navigator.locks?.request(lockOf(address), () => new Promise<never>(() => {}))
}

export const isHeldElsewhere: IsHeldElsewhere = async (address) => {
  if (heldHere.has(address)) return false
  const { held = [] } = (await navigator.locks?.query()) ?? {}
  return held.some(({ name }) => name === lockOf(address))
}
