import { files } from '@/platform/storage/files'

import { parseMeta, type LocalRecording } from './localRecording'
import { readWholeText, removeWholeText, UNSETTLED, writeWholeText } from './wholeTexts'

const RECORD_ENDING = '.json'
/** Half a copy is no recording, so a copy gets its name only once it is whole. */
const UNFINISHED_COPY = '.part'

export const recordNameOf = (id: string): string => id + RECORD_ENDING

/** One user's folder: for each recording its sound, and its details beside it. */
export function recordFilesIn(folder: string) {
  const recordAt = (id: string) => folder + recordNameOf(id)
  const soundAt = ({ fileName }: LocalRecording) => folder + fileName

  async function read(id: string): Promise<LocalRecording | null> {
    const text = await readWholeText(recordAt(id))
    return text === null ? null : parseMeta(text, recordNameOf(id))
  }

  async function remove(id: string): Promise<void> {
    const isSound = (name: string) =>
      name.startsWith(`${id}.`) && !name.startsWith(recordNameOf(id))
    for (const name of (await files.list(folder)).filter(isSound)) await files.remove(folder + name)
    // The details go last: without them nobody would find the sound again.
    await removeWholeText(recordAt(id))
  }

  return {
    soundAt,
    read,
    remove,

    write: (recording: LocalRecording) =>
      writeWholeText(recordAt(recording.id), JSON.stringify(recording)),

    removeDetails: (id: string) => removeWholeText(recordAt(id)),

    /** The ids of all details in the folder, whatever state these are in. */
    async ids(): Promise<string[]> {
      const records = (await files.list(folder))
        .map((name) => (name.endsWith(UNSETTLED) ? name.slice(0, -UNSETTLED.length) : name))
        .filter((name) => name.endsWith(RECORD_ENDING))
      return [...new Set(records)].map((name) => name.slice(0, -RECORD_ENDING.length))
    },

    async bringIn(from: string, transfer: 'move' | 'copy', recording: LocalRecording) {
      const to = soundAt(recording)
      if (transfer === 'move') return files.move(from, to)
      const copy = to + UNFINISHED_COPY
      try {
        await files.copy(from, copy)
        await files.move(copy, to)
      } catch (error) {
        // Most often the disk is full, and half a copy would keep it so.
        await files.remove(copy).catch(() => {})
        throw error
      }
    },

    /**
     * Removes details without sound: what died between its two files, as it was saved or deleted, has
     * nothing left to upload. Damaged details stay, unless their first writing never ended.
     */
    async removeSilent(id: string): Promise<boolean> {
      const own = (await files.list(folder)).filter((name) => name.startsWith(`${id}.`))
      const isLeftover = (name: string) =>
        [RECORD_ENDING, UNSETTLED, UNFINISHED_COPY].some((ending) => name.endsWith(ending))
      if (!own.every(isLeftover)) return false
      if (own.includes(recordNameOf(id))) {
        const isReadable = await read(id).then(Boolean, () => false)
        if (!isReadable) return false
      }
      await remove(id)
      return true
    },
  }
}
