import { joinTake } from '@/platform/sound/takeParts'
import { files } from '@/platform/storage/files'

/** Where recorders put their takes; each system has its own name for the folder. */
export const RECORDER_FOLDERS = ['Audio', 'ExpoAudio'].map((name) => `${files.documents}${name}/`)

export const nameOfTake = (takeUri: string): string => takeUri.split('/').pop() ?? ''

/** Where a noted take lies now; null when it is gone. */
export async function findTake(takeUri: string): Promise<string | null> {
  // An update of the app can move its whole folder on iOS, and the noted address with it.
  const places = [takeUri, ...RECORDER_FOLDERS.map((folder) => folder + nameOfTake(takeUri))]
  for (const place of places) {
    await joinTake(place)
    if ((await files.stat(place)).exists) return place
  }
  return null
}
