import { captureException } from '@/foundations/reporting/reporting'
import { files } from '@/platform/storage/files'

import { describeFsError } from './recordingErrors'
import { nameOfTake, RECORDER_FOLDERS } from './takeFiles'
import { readJournal } from './takeJournal'

/** Each user has a folder in here. */
export const RECORDINGS_FOLDER = `${files.documents}recordings/`

const TAKE_NAME = /^recording-[0-9A-Fa-f-]{36}\.[0-9A-Za-z]{1,8}$/

/**
 * Deletes the takes that no account on this device claims, and answers how many. `spared` are addresses
 * of takes still in use.
 */
export async function sweepUnclaimedRawTakes(spared: Iterable<string>): Promise<number> {
  let deleted = 0
  try {
    // Names say which take it is, however its address is written and wherever the app's folder has moved.
    const claimed = new Set([...spared].map(nameOfTake))
    for (const user of await files.list(RECORDINGS_FOLDER)) {
      const notes = await readJournal(`${RECORDINGS_FOLDER}${user}/`)
      for (const { uri } of notes) claimed.add(nameOfTake(uri))
    }
    for (const folder of RECORDER_FOLDERS) {
      for (const name of await files.list(folder)) {
        if (!TAKE_NAME.test(name) || claimed.has(name)) continue
        if (await isDeleted(folder + name)) deleted += 1
      }
    }
  } catch (error) {
    console.warn(`[recording] could not sweep unclaimed takes: ${describeFsError(error)}`)
    captureException(error, 'recording.sweep')
    return 0
  }
  if (deleted > 0) console.warn(`[recording] deleted ${deleted} take(s) no account claimed`)
  return deleted
}

async function isDeleted(take: string): Promise<boolean> {
  try {
    await files.remove(take)
    return true
  } catch (error) {
    console.warn(`[recording] could not delete an unclaimed take: ${describeFsError(error)}`)
    return false
  }
}
