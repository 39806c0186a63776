import { File, FileMode } from 'expo-file-system'

import { finishStreamedTake } from './streamedTake'
import type { JoinTake } from './takeParts.types'

/** Imported files can be streams too, and stay as they are. */
const STREAMED_TAKE = /\/(?:Expo)?Audio\/recording-[^/]+\.aac$/

export const joinTake: JoinTake = async (address) => {
  const file = new File(address)
  if (!STREAMED_TAKE.test(address) || !file.exists) return
  const handle = file.open(FileMode.ReadWrite)
  try {
    finishStreamedTake({
      size: handle.size ?? 0,
      read(at, length) {
        handle.offset = at
        return handle.readBytes(length)
      },
      write(at, bytes) {
        handle.offset = at
        handle.writeBytes(bytes)
      },
    })
  } finally {
    handle.close()
  }
}
