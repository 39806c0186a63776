import { files } from '@/platform/storage/files'

// The app can die in the middle of a write, so a text is written beside the old one and then takes its
// place. Where a system removes the old one first, the new one is read where it was written.

export const UNSETTLED = '.tmp'

/** null when there is no such text. */
export async function readWholeText(address: string): Promise<string | null> {
  for (const place of [address, address + UNSETTLED]) {
    if ((await files.stat(place)).exists) return files.readText(place)
  }
  return null
}

export async function writeWholeText(address: string, text: string): Promise<void> {
  // A death in the middle of the last move has left the only whole text where the next would be written.
  const isSettled = (await files.stat(address)).exists
  if (!isSettled && (await files.stat(address + UNSETTLED)).exists) {
    await files.move(address + UNSETTLED, address)
  }
  await files.writeText(address + UNSETTLED, text)
  await files.move(address + UNSETTLED, address)
}

export async function removeWholeText(address: string): Promise<void> {
  await files.remove(address + UNSETTLED)
  await files.remove(address)
}
